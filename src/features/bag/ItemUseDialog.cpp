#include "features/bag/ItemUseDialog.h"

#include "data/ItemPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/heroes/Reduction.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "ui/FeatureDoor.h"
#include "ui/ItemDetails.h"

namespace game {

const char* ItemUseDialog::DoorOf(int itemId) {
  constexpr int key = 4001, goldenKey = 4002;
  switch (itemId) {
    case key:
    case goldenKey:
      return "DrawCard";
    case Reduction::GoldWatch:
      return "Reduction";
    default:
      return nullptr;
  }
}

bool ItemUseDialog::IsUsable(int itemId) {
  const char* door = DoorOf(itemId);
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
}

REGISTER(ItemUseDialog)

}  // namespace game
