#pragma once

#include "equip.names.h"
#include "hero.names.h"
#include "net/Command.h"

namespace game {

extern const Command<WearEquipRequest, WearEquipResponse> WearEquipCommand;
// Sharpens a piece by so many levels.
extern const Command<UpgradeEquipLevelRequest, UpgradeEquipLevelResponse> UpgradeEquipLevelCommand;
// A gift for having found a piece.
extern const Command<EquipReceiveUnlockRewardRequest, EquipReceiveUnlockRewardResponse>
    EquipReceiveRewardCommand;

}  // namespace game
