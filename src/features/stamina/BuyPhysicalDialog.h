#pragma once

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
  FIELDS(AbstractDialog, Stamina, CostNum, WatchButton)

  void BuyButtonClick();
  void WatchButtonClick();
  METHODS(AbstractDialog, BuyButtonClick, WatchButtonClick)

  void Refresh() override;
};

}  // namespace game
