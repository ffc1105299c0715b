#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class ItemDetails;

// A thing from the bag that is used elsewhere, and the way there: keys open the tavern, and a gold watch is
// for somebody who goes home.
class ItemUseDialog final : public AbstractDialog {
 public:
  void OnInit(int itemId);
  // There is such a way, and the player can go it.
  static bool IsUsable(int itemId);

  engine::Ref<engine::Localizer> Title;
  engine::Ref<ItemDetails> Details;
  FIELDS(AbstractDialog, Title, Details)

  void OnUse();
  METHODS(AbstractDialog, OnUse)

 private:
  // The FeatureDoor that it opens, or none.
  static const char* DoorOf(int itemId);

  int m_ItemId = 0;
};

}  // namespace game
