#pragma once

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"
#include "model/BaseData.h"

class StoryInfo;

namespace game {

struct MainStoryPrototype;

// A stage of the story that the player has reached.
struct LevelData : BaseData {
  explicit LevelData(const ::StoryInfo& stage);
  // Then tells the listeners.
  void Update(const ::StoryInfo& stage);
  engine::Event<LevelData&> OnLevelDataUpdate;

  int LevelIndex() const { return ConfigId; }
  bool IsWin = false;
  // 1 for each condition that was met: victory, unharmed, in time.
  std::vector<int> Star;
  // The positions in Star that the last update added.
  std::vector<int> NewStars;
  int BattleCount = 0, WinCount = 0, LostCount = 0;
};

struct ChapterAreaData : BaseData {
  explicit ChapterAreaData(int areaId) : BaseData(BaseType::Level, areaId) {}

  engine::OrderedMap<int, std::shared_ptr<LevelData>> Levels;  // by stage
  int Star() const;
};

// A chapter of the story that the player has reached.
struct ChapterData : BaseData {
  explicit ChapterData(int chapterId);

  engine::OrderedMap<int, std::shared_ptr<ChapterAreaData>> Areas;
  const MainStoryPrototype* const Proto;  // never none
  int Star() const;
  int GetMAXStars() const;

  // Which rewards for stars were taken, counted from 0.
  std::vector<int> HasReceivedReward;
  // Whether there are stars for one more.
  bool IsPlayerHasUnReceivedReward() const;
};

}  // namespace game
