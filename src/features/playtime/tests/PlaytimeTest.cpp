/*
 * Plays through the rewards for time in the game on the main screen, against a server whose state
 * the tests can alter. The first test follows one reward from too early to taken; the second
 * crosses midnight without a new login. Both ask PlayerOnLineReward::Next() which reward follows.
 */
#include "features/playtime/OnLineRewardComponent.h"
#include "features/playtime/OnLineRewardDialog.h"
#include "features/playtime/OnLineRewardPrototype.h"
#include "features/playtime/PlayerOnLineReward.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "server/NewDay.h"
#include "settings/SettingUtil.h"
#include "task.pb.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"

namespace game {

TEST_F(MainScreenTest, TimeInTheGameIsRewardedOnce) {
  const int64_t gems = PlayerData::Get().GetAmount(PlayerDataKey::Diamond);
  auto* reward = engine::World::FindObject("Online")->Get<OnLineRewardComponent>();
  reward->OnReceiveBtnClick();
  EXPECT_TRUE(DialogManager::FindDialog<OnLineRewardDialog>());
  DialogManager::CloseAll();
  Play(OnLineRewardDatas[1].OnlineTime);
  // No time is played between the two clicks, so the second must not bring another 5 gems.
  reward->OnReceiveBtnClick();
  reward->OnReceiveBtnClick();
  Play(2);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), gems + 5);
  EXPECT_EQ(PlayerData::Get().Record<PlayerOnLineReward>().Next()->Id, 2);
}

// Since then the computer's clock was set back a little, and the server's with it.
TEST_F(MainScreenTest, ADayBeginsForWhoeverIsInTheGame) {
  auto& state = PlayerOnServer->Kept<::Init>();
  for (::TaskInfo& task : *PlayerOnServer->Kept<::GetTaskInfoResponse>().mutable_taskinfo())
    if (task.type() == ::DAILY) task.set_taskvalue(1);
  state.mutable_onlineinfo()->add_receiveid(1);
  // Whole days are cut off and one is added: at day 2.4 this gives the start of day 3.
  const int64_t midnight = (TimeUtils::GetTimeMS() / server::Day + 1) * server::Day;
  engine::Clock::SetWallTimeForTest((midnight - 5 * server::Second) * 1'000'000);
  ComeAgain();
  // Two seconds back, in nanoseconds: about seven are left to midnight, well within the 20 played
  // below.
  engine::Clock::SetWallTimeForTest(engine::Clock::WallTime() - 2'000'000'000);
  const auto& online = PlayerData::Get().Record<PlayerOnLineReward>();
  EXPECT_EQ(online.Next()->Id, 2);
  SettingUtil::SetIsFirstArenaActivityDataCount(0);
  const int logins = Server.Logins;
  Play(20);
  EXPECT_EQ(Server.Logins, logins);
  // The taken reward is forgotten with the old day, so Next() falls back from 2 to 1.
  EXPECT_EQ(online.Next()->Id, 1);
  EXPECT_NEAR(online.Seconds(), 16, 1);
  EXPECT_EQ(SettingUtil::GetIsFirstArenaActivityDataCount(), 1) << "it is worth a look again";
}

}  // namespace game
