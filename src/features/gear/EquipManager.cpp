/*
 * Decides which gear needs the player's attention, for dialogs and for two red points.
 */
#include "features/gear/EquipManager.h"

#include "model/EquipData.h"
#include "model/HeroData.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "ui/RedPointSystem.h"

namespace game {

// Compares only the sizes, which works as long as every received id belongs to an owned piece:
// five pieces and three gifts taken leave two to get.
const RedPointCondition gift(RedPointFunctionBranch::HasEquipDiamondCanGet, [] {
  const PlayerData& player = PlayerData::Get();
  return UnLockManager::IsFunctionOpen(FunctionType::EQUIP) &&
         static_cast<int>(player.ReceiveEquipIdList().size()) < player.EquipDic().Size();
});
const RedPointCondition nothingWorn(RedPointFunctionBranch::HasHeroCanActiveEquip, [] {
  return std::ranges::any_of(PlayerData::Get().HeroDic().Values(),
                             [](const auto& card) { return EquipManager::UnitCanActiveEquip(*card); });
});

bool EquipManager::IsEquipCanReceive(int equipId) {
  const PlayerData& player = PlayerData::Get();
  // Both must hold: the piece is owned, and its id isn't among the gifts already taken.
  return player.GetEquipData(equipId) && std::ranges::count(player.ReceiveEquipIdList(), equipId) == 0;
}

bool EquipManager::UnitCanActiveEquip(const HeroData& card) {
  // The cheap tests come first; a card that wears something or isn't in use never gets as far as
  // looking for its gear.
  if (card.WearEquipConfigId != 0 || card.GetHeroAllOccupyType() == HeroOccupyType::None) return false;
  auto equip = card.EquipData();
  return equip && equip->IsUnLock;
}

}  // namespace game
