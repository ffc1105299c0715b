#include "features/bag/ItemUseDialog.h"

#include "data/ItemPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/upgrades/Reduction.h"
#include "model/ItemData.h"
#include "model/PlayerData.h"
#include "ui/BaseItemCell.h"
#include "ui/FeatureDoor.h"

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

void ItemUseDialog::OnInit(int itemId) {
  m_ItemId = itemId;
  const ItemPrototype& item = ItemDatas[itemId];
  int64_t owned = PlayerData::Get().GetItemCount(itemId);
  Thing->SetData(ItemData(itemId, owned));
  ThingName->SetTerm(item.NameKey);
  Description->SetTerm(item.DescKey);
  HaveCount->SetParameter("Value", std::to_string(owned));
}

void ItemUseDialog::OnUse() {
  CloseDialog();
  if (const char* door = DoorOf(m_ItemId)) FeatureDoor::Enter(door);
}

REGISTER(ItemUseDialog)

}  // namespace game
