#include "features/jobs/BountyCommands.h"

#include "bounty.pb.h"
#include "features/jobs/PlayerBounty.h"
#include "model/PlayerData.h"

namespace game {

const Command<Nothing, BountyInfoResponse> GetBountyInfoCommand("bounty.info", [](const auto& reply) {
  PlayerData::Get().Record<PlayerBounty>().OnLoadBountyInfo(reply);
});

}  // namespace game
