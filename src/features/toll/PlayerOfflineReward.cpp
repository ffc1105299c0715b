#include "features/toll/PlayerOfflineReward.h"

#include "auto.pb.h"
#include "features/toll/OfflineCommands.h"
#include "features/toll/OfflineShipPrototype.h"
#include "model/HeroOccupyType.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"

namespace game {

namespace {

const LoginStep fetch(LoginStep::LoggedIn, [](PlayerData&, const ::Init&) {
  if (UnLockManager::IsFunctionOpen(FunctionType::OFFLINE_REWARD)) GetOfflineInfoCommand.Fetch();
});

const HeroOccupation onBoard(HeroOccupyType::AirShip, [](PlayerData& player, int64_t uuid) {
  return std::ranges::count(player.Record<PlayerOfflineReward>().HeroUuid, uuid) > 0;
});

}  // namespace

void PlayerOfflineReward::OnUpdateOfflineInfo(const ::AutoInfo& info) {
  IsLoaded = true;
  StartTime = info.starttime();
  CumulativeTime = info.cumulativetime();
  HeroUuid.assign(info.herouuid().begin(), info.herouuid().end());
  AutoId = info.autoid();
  Ship = &OfflineShipDatas[info.battleshiplevel()];
}

}  // namespace game
