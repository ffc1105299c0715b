/*
 * Defines the gear commands, each with its network name and a handler that brings PlayerData up to
 * date from the reply.
 */
#include "features/gear/EquipCommands.h"

#include "equip.pb.h"
#include "hero.pb.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"

namespace game {

const Command<WearEquipRequest, WearEquipResponse> WearEquipCommand("hero.wearEquip", [](const auto& reply) {
  for (const ::Hero& card : reply.hero()) PlayerData::Get().UpdateHero(card);
});

const Command<UpgradeEquipLevelRequest, UpgradeEquipLevelResponse> UpgradeEquipLevelCommand(
    "equip.upgradeLevel", [](const auto& reply) { PlayerData::Get().UpdateEquip(reply.equip()); });

// This handler needs the request as well, because the id of the piece whose gift was taken is read
// from there; the reply is used for the rewards.
const Command<EquipReceiveUnlockRewardRequest, EquipReceiveUnlockRewardResponse> EquipReceiveRewardCommand(
    "equip.receiveUnlockReward", [](const auto& request, const auto& reply) {
      PlayerData::Get().OnUpdateReceiveEquipIdList(request.equipid());
      RewardManager::HandleRewardList(reply.rewardlist());
    });

}  // namespace game
