/*
 * Declares a dialog with two ways to the same goods: BuyButtonClick goes with the price in
 * CostNum, WatchButtonClick with the advert behind WatchButton.
 */
#pragma once

#include "ui/AbstractDialog.h"

namespace game {

class ADBtnItem;
class BaseItemCell;
class PriceTag;

// Stamina, for diamonds or for an advert.
class BuyPhysicalDialog final : public AbstractDialog {
 public:
  engine::Ref<BaseItemCell> Stamina;
  engine::Ref<PriceTag> CostNum;
  engine::Ref<ADBtnItem> WatchButton;
  FIELDS(AbstractDialog, Stamina, CostNum, WatchButton)

  void BuyButtonClick();
  void WatchButtonClick();
  METHODS(AbstractDialog, BuyButtonClick, WatchButtonClick)

  void Refresh() override;
};

}  // namespace game
