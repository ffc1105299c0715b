#include "features/passes/PlayerWarToken.h"

#include "features/passes/WarTokenPrototype.h"
#include "model/RewardManager.h"
#include "model/tests/CardsTest.h"
#include "reward.pb.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

class PlayerWarTokenTest : public CardsTest {
 protected:
  PlayerWarTokenTest() {
    Write("td_battle_pass_data", R"({"id": 11, "stage": 1, "level": 1}, {"id": 21, "stage": 2, "level": 1},
                                    {"id": 22, "stage": 2, "level": 2}, {"id": 23, "stage": 2, "level": 3})");
  }
  // The levels that have something to take.
  static std::string Waiting() {
    auto& pass = PlayerData::Get().Record<PlayerWarToken>();
    std::string levels;
    for (const WarTokenPrototype* row : pass.WarTokenList())
      if (pass.IsShowBtn(row->Level) && !pass.OnReceive(row->Level)) levels += std::to_string(row->Level);
    return levels;
  }
};

TEST_F(PlayerWarTokenTest, EachSeasonAndThePaidTrackHaveTheirOwnRewards) {
  ::BattleTokenInfo& info = *State.mutable_battletokeninfo();
  info.set_period(1);
  info.set_level(1);
  info.add_receiveid(1);
  auto& pass = Login().Record<PlayerWarToken>();
  EXPECT_EQ(Waiting(), "");
  EXPECT_FALSE(RedPointSystem::Holds(RedPointFunctionBranch::HasWarTokenRewardReceive));

  // What was taken in the last season waits again in this one.
  info.set_period(2);
  info.clear_receiveid();
  Login();
  EXPECT_EQ(Waiting(), "1");
  EXPECT_TRUE(RedPointSystem::Holds(RedPointFunctionBranch::HasWarTokenRewardReceive));
  ::RewardList rewards;
  ::Reward* experience = rewards.add_reward();
  experience->set_type(::BATTLE_PASS_EXP);
  experience->set_battletokenlevel(3);
  experience->set_totalcount(50);
  RewardManager::HandleRewardList(rewards, {.OpenWnd = false});
  EXPECT_EQ(Waiting(), "123");

  pass.UpdateWarTokenReceived(1);
  pass.UpdateWarTokenReceived(2);
  EXPECT_EQ(Waiting(), "3");
  pass.IsRecharge = true;
  EXPECT_EQ(Waiting(), "123");
  pass.UpdateWarTokenReceived(1);
  EXPECT_EQ(Waiting(), "23");
}

}  // namespace

}  // namespace game
