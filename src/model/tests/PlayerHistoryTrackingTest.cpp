/*
 * Checks the counters PlayerHistoryTracking keeps about a player: streaks, time played, and what
 * survives being stored as JSON.
 */
#include "model/PlayerHistoryTracking.h"

#include "engine/testing/EngineTest.h"

namespace game {

class PlayerHistoryTrackingTest : public engine::EngineTest {};

TEST_F(PlayerHistoryTrackingTest, AStreakBeginsAnewWithEachTurn) {
  PlayerHistoryTracking history;
  std::vector<int> streak, adStreak;
  for (bool isWon : {true, true, false, false, false, true}) {
    history.UpdatePVEWinStreak(isWon);
    streak.push_back(history.PvEStreak);
    history.UpdateAdVideoReqStreak(isWon);
    adStreak.push_back(history.GetTrackedInfo(TrackedInfoKey::AdVideoRequestStreak));
  }
  // Wins count up from 1 and losses down from -1, so a turn jumps from 2 to -1 without passing 0.
  EXPECT_EQ(streak, (std::vector{1, 2, -1, -2, -3, 1}));
  EXPECT_EQ(adStreak, streak);
}

TEST_F(PlayerHistoryTrackingTest, PlayTimeCountsOnce) {
  PlayerHistoryTracking history;
  RunSeconds(90.5f);
  history.StopRecordingPlayTime();
  EXPECT_EQ(history.GetTotalPlayTime(), 90);
  RunSeconds(30);
  history.StartRecodingPlayTime();
  RunSeconds(10.5f);
  // Each stretch loses its fraction, 90.5 to 90 and 10.5 to 10, and the 30 seconds while stopped
  // count for nothing.
  EXPECT_EQ(history.GetTotalPlayTime(), 100);
}

TEST_F(PlayerHistoryTrackingTest, ReadsWhatOlderVersionsStored) {
  auto history = PlayerHistoryTracking::FromJson(
      engine::Json::Parse(R"({"trackedInfo": {"0": 5, "x": 7, "2": 9}, "pveHistory": [true]})"));
  EXPECT_EQ(history.GetTrackedInfo(TrackedInfoKey::BattlesSinceUpgrade), 5);
  EXPECT_EQ(history.GetTrackedInfo(TrackedInfoKey::TotalBattleWon), 0);
  // The stored true is not taken over. The key x, which is no number, does not stop the reading
  // either.
  EXPECT_EQ(history.ToJson()["pveHistory"].Size(), 0);

  history.IncrementTrackedInfo(TrackedInfoKey::TotalBattleWon);
  history.UpdatePVPWinStreak(false);
  EXPECT_EQ(PlayerHistoryTracking::FromJson(history.ToJson()).ToJson().Write(), history.ToJson().Write());
}

}  // namespace game
