/*
 * Declares the dialog that sells stamina. FIELDS and METHODS repeat the member names by hand, so
 * whoever renames a widget or a click handler must change both places.
 */
#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class ADBtnItem;
class CostCell;
class ItemDetails;

// Stamina, for diamonds or for an advert.
class BuyPhysicalDialog final : public AbstractDialog {
 public:
  engine::Ref<ItemDetails> Stamina;
  engine::Ref<CostCell> CostNum;
  engine::Ref<ADBtnItem> WatchButton;
  engine::Ref<engine::ui::Button> Buy;
  FIELDS(AbstractDialog, Stamina, CostNum, WatchButton, Buy)

  void BuyButtonClick();
  void WatchButtonClick();
  METHODS(AbstractDialog, BuyButtonClick, WatchButtonClick)

  void Refresh() override;
};

}  // namespace game
