/*
 * Checks how won story stages open features, bring stars and are told to listeners. Tests put the
 * stages the server knows into State and log in; after that Fight() hands PlayerData the message
 * that follows a battle. The fixture's constructor writes the story and unlock tables, so they are
 * in place before a test logs in.
 */
#include "model/ChapterData.h"
#include "model/TaskProgress.h"
#include "model/UnLockManager.h"
#include "model/tests/CardsTest.h"

namespace game {

namespace {

class PlayerStoryTest : public CardsTest {
 protected:
  PlayerStoryTest() {
    Write("td_mainstory_data", R"({"id": 1, "stageNum": 7, "starsNum": [2, 4, 6]}, {"id": 2})");
    Write("td_unlock_data", R"({"id": "SHOP", "unlockStage": [1, 2, 1]},
                               {"id": "CAMP_CHALLENGE", "unlockStage": [2, 1, 1]},
                               {"id": "UPGRADE", "unlockStage": [2, 1, 1]})");
  }

  static void Add(Messages<::StoryInfo>* stages, std::array<int, 3> place,
                  const std::vector<int>& star = {}) {
    ::StoryInfo* stage = stages->Add();
    stage->set_chapterid(place[0]);
    stage->set_areaindex(place[1]);
    stage->set_stageindex(place[2]);
    // A stage given without stars is one that is open but not yet won.
    stage->set_iswin(!star.empty());
    stage->mutable_star()->Assign(star.begin(), star.end());
  }
  void Fight(std::initializer_list<std::array<int, 3>> won, std::array<int, 3> next) {
    Messages<::StoryInfo> stages;
    for (const auto& place : won) Add(&stages, place, {1, 1, 0});
    Add(&stages, next);
    PlayerData::Get().UpdateLevelInfo(stages);
  }
  static std::string Farthest() { return PlayerData::Get().PlayerFarestBattleID().ToText(); }
};

TEST_F(PlayerStoryTest, AFeatureOpensWhenItsStageIsWon) {
  Add(State.mutable_story(), {1, 1, 1}, {1, 0, 0});
  Add(State.mutable_story(), {1, 2, 1});
  Login();
  EXPECT_EQ(Farthest(), "Story_1_2_1");
  EXPECT_FALSE(UnLockManager::IsFunctionOpen(FunctionType::SHOP));
  EXPECT_TRUE(UnLockManager::IsFunctionOpen(FunctionType::BAG));  // nothing locks it
  EXPECT_TRUE(UnLockManager::IsStageUnlock({1, 1, 1}));

  Fight({{1, 2, 1}}, {1, 2, 2});
  EXPECT_EQ(Farthest(), "Story_1_2_2");
  EXPECT_TRUE(UnLockManager::IsFunctionOpen(FunctionType::SHOP));
  EXPECT_FALSE(UnLockManager::IsFunctionOpen(FunctionType::UPGRADE));
}

TEST_F(PlayerStoryTest, AWonStageBringsStarsAndIsTold) {
  Add(State.mutable_story(), {1, 1, 1}, {1, 0, 0});
  ::StoryStarReward* received = State.add_storystarreward();
  received->set_chapterid(1);
  received->add_index(1);
  PlayerData& player = Login();
  std::string heard;
  player.OnFunctionUnlock +=
      {engine::Nobody, [&heard](const std::string& feature) { heard += feature + " "; }};
  player.OnUpdateTaskCount += {engine::Nobody, [&heard](const TaskProgress& progress) {
                                 heard += std::to_string(progress.Param1) + std::to_string(progress.Param2) +
                                          std::to_string(progress.Param3) + " ";
                               }};
  auto chapter = player.GetChapterDataById(1);
  // The server's message counts rewards from 1, this list from 0.
  EXPECT_EQ(chapter->HasReceivedReward, std::vector{0});
  EXPECT_FALSE(chapter->IsPlayerHasUnReceivedReward());

  Fight({{1, 1, 1}, {1, 1, 2}, {1, 2, 1}}, {1, 2, 2});
  // SHOP opens with 1-2-1 and is heard before the stages are counted. The next stage, 1-2-2, is
  // not won and stays out.
  EXPECT_EQ(heard, "SHOP 111 112 121 ");
  // The stars were 1, 0, 0 and are now 1, 1, 0, so only the one at index 1 is new.
  EXPECT_EQ(player.GetLevelById(1, 1, 1)->NewStars, std::vector{1});
  // Three won stages with two stars each: the star that 1-1-1 had before is not counted again.
  EXPECT_EQ(player.TotalStar(), 6);
  EXPECT_TRUE(chapter->IsPlayerHasUnReceivedReward());
  EXPECT_EQ(player.WinStoryInfo->areaindex(), 2);

  // Stage index 0 is refused with an error, but the rest of the message still counts, so 1-1-3 is
  // known.
  ExpectError("Try Build storyInfo but Proto Data Invalid");
  Fight({{1, 1, 0}}, {1, 1, 3});
  EXPECT_TRUE(player.GetLevelById(1, 1, 3));
}

}  // namespace

}  // namespace game
