/*
 * Keeps the player's progress in the story. Stages take over the server's messages, and areas and
 * chapters add up the stars of their stages whenever they are asked, so no stored sum can go
 * stale.
 */
#include "model/ChapterData.h"

#include "model/MainStoryPrototype.h"
#include "story.pb.h"

namespace game {

LevelData::LevelData(const ::StoryInfo& stage) : BaseData(BaseType::Level, stage.stageindex()) {
  Update(stage);
  // Update counts the stars won long ago as new, because Star was empty before.
  NewStars.clear();
}

void LevelData::Update(const ::StoryInfo& stage) {
  NewStars.clear();
  Star.resize(static_cast<size_t>(stage.star_size()));
  // Stores the new value and looks at the old one: {1,0,0} followed by {1,1,0} gives NewStars {1}.
  for (int i = 0; i < stage.star_size(); ++i)
    if (std::exchange(Star[static_cast<size_t>(i)], stage.star(i)) != 1 && stage.star(i) == 1)
      NewStars.push_back(i);
  IsWin = stage.iswin();
  BattleCount = stage.battlecount();
  WinCount = stage.wincount();
  LostCount = stage.failcount();
  OnLevelDataUpdate(*this);
}

int ChapterAreaData::Star() const {
  int stars = 0;
  for (const auto& [stage, level] : Levels)
    for (int star : level->Star) stars += star;
  return stars;
}

ChapterData::ChapterData(int chapterId)
    : BaseData(BaseType::Level, chapterId), Proto(&StoryDatas[chapterId]) {}

int ChapterData::Star() const {
  int stars = 0;
  for (const auto& [area, data] : Areas) stars += data->Star();
  return stars;
}

int ChapterData::GetMAXStars() const {
  return 3 * Proto->StageNum;
}

bool ChapterData::IsPlayerHasUnReceivedReward() const {
  int stars = Star();
  // Compares numbers, not positions: with limits 5, 10 and 15, 12 stars reach two, so one taken
  // reward leaves one open.
  auto reached = std::ranges::count_if(Proto->StarsNum, [&](int needed) { return needed <= stars; });
  return static_cast<int>(HasReceivedReward.size()) < reached;
}

}  // namespace game
