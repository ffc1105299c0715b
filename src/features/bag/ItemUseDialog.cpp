/*
 * Shows one item from the bag and leads the player to the feature where it is used. DoorOf ties
 * item ids to door names, and both IsUsable and OnUse go by it, so a new item needs its door only
 * there.
 */
#include "features/bag/ItemUseDialog.h"

#include "data/ItemPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/draws/DrawCardDialog.h"
#include "features/draws/DrawCardManager.h"
#include "features/heroes/Reduction.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/ItemDetails.h"

namespace game {

static constexpr int Key = 4001, GoldenKey = 4002;

const char* ItemUseDialog::DoorOf(int itemId) {
  switch (itemId) {
    case Key:
    case GoldenKey:
      return "DrawCard";
    case Reduction::GoldWatch:
      return "Reduction";
    default:
      return nullptr;
  }
}

bool ItemUseDialog::IsUsable(int itemId) {
  const char* door = DoorOf(itemId);
  // An item without a door stops at the null test, before the door is asked.
  return door && FeatureDoor::IsOpen(door);
}

void ItemUseDialog::OnInit(int itemId) {
  m_ItemId = itemId;
  Title->SetTerm(ItemDatas[itemId].NameKey);
  Details->SetData(RewardData(ERewardType::ItemType, itemId, PlayerData::Get().GetItemCount(itemId)));
}

void ItemUseDialog::OnUse() {
  CloseDialog();
  if (const char* door = DoorOf(m_ItemId)) FeatureDoor::Enter(door);
  // Looked up after the door was entered, which may have opened it. If it isn't there, the tab is
  // simply not switched.
  auto* tavern = DialogManager::FindDialog<DrawCardDialog>();
  if (m_ItemId == GoldenKey && tavern) tavern->OnClickTabItem(DrawCardManager::WishPool);
}

REGISTER(ItemUseDialog)

}  // namespace game
