/*
 * Copies the online reward state from the login data into the player's record at each login.
 */
#include "features/lobby/PlayerOnLineReward.h"

#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"

namespace game {

const LoginStep onlineRewards(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<PlayerOnLineReward>().LoadOnLineInfo(state.onlineinfo());
});

void PlayerOnLineReward::LoadOnLineInfo(const ::OnlineInfo& info) {
  IsShow = info.isshow();
  // The other fields keep their earlier values here, so read them only while IsShow is true.
  if (!IsShow) return;
  OnLineTime = info.onlinetime();
  StarOnLineTime = info.time();
  ReceiveId.assign(info.receiveid().begin(), info.receiveid().end());
}

}  // namespace game
