#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class ItemDetails;

// Ferry tokens, with which a battle is skipped. Each handful costs more than the one before.
class BuySkipDialog final : public AbstractDialog {
 public:
  engine::Ref<ItemDetails> Tokens;
  engine::Ref<CostCell> BuyTenCost;
  engine::Ref<engine::ui::Button> Buy;
  FIELDS(AbstractDialog, Tokens, BuyTenCost, Buy)

  void BuyKey();
  METHODS(AbstractDialog, BuyKey)

  void Refresh() override;
};

}  // namespace game
