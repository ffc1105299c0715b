#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "features/heroes/LevelUp.h"
#include "model/ChooseBoxData.h"
#include "model/HeroData.h"
#include "model/ItemData.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

using Branch = RedPointFunctionBranch;

bool IsBagOpen() {
  return UnLockManager::IsFunctionOpen(FunctionType::BAG);
}

// Enough splinters for a whole card.
const RedPointCondition fragments(Branch::HasFragmentationSynthesis, [] {
  auto isEnough = [](const auto& item) {
    return item->Proto->IsFragment() && item->Count >= item->Proto->FragmentsNeeded();
  };
  return IsBagOpen() && std::ranges::any_of(PlayerData::Get().ItemList(), isEnough);
});

// A card whose reward for the first of its kind wasn't taken yet.
const RedPointCondition firstOfKind(Branch::HasFirstNewHero, [] {
  const PlayerData& player = PlayerData::Get();
  if (!IsBagOpen() || !UnLockManager::IsFunctionOpen(FunctionType::HANDBOOK)) return false;
  for (const auto& [uuid, hero] : player.HeroDic())
    if (SettingUtil::GetFisrtNewAddHero(hero->HeroId) == 0 &&
        std::ranges::count(player.ReceiveHeroIdList(), hero->UnitProto->IntBaseUnitId) == 0)
      return true;
  return false;
});

// Cards of the squads that can grow, since the player's level has risen. One that has left them shows no mark
// either.
const RedPointCondition levelUp(Branch::HasNewLevelUp, [] {
  const PlayerData& player = PlayerData::Get();
  auto canGrow = [&player](const auto& hero) {
    return player.GetSquadIndex(hero->Uuid) > 0 && LevelUp::IsNews(*hero);
  };
  return IsBagOpen() && std::ranges::any_of(player.HeroDic().Values(), canGrow);
});

const RedPointCondition newItem(Branch::IsHasNewItemOrChooseBox, [] {
  const PlayerData& player = PlayerData::Get();
  // Only the kinds that are marked when they are won.
  auto isNew = [](const auto& item) {
    return item->Count > 0 &&
           SettingUtil::GetNewGetItem(item->Proto->Type, item->Proto->SubType, item->ConfigId);
  };
  auto isNewBox = [](const auto& box) { return SettingUtil::GetNewGetChooseBox(box->ConfigId); };
  return std::ranges::any_of(player.ItemList(), isNew) ||
         std::ranges::any_of(player.GetAllChooseBoxData(), isNewBox);
});

}  // namespace

}  // namespace game
