#include "features/toll/OfflineCommands.h"
#include "auto.pb.h"
#include "features/toll/PlayerOfflineReward.h"
#include "model/PlayerData.h"

namespace game {

const Command<Nothing, AutoInfo> GetOfflineInfoCommand("auto.info", [](const auto& reply) {
  PlayerData::Get().Record<PlayerOfflineReward>().OnUpdateOfflineInfo(reply);
});

}  // namespace game
