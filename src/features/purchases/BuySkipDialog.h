#pragma once

#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class ItemDetails;

// Ferry tokens, with which a battle is skipped. Each handful costs more than the one before.
class BuySkipDialog final : public AbstractDialog {
 public:
  engine::Ref<ItemDetails> Tokens;
  engine::Ref<CostCell> BuyTenCost;
  FIELDS(AbstractDialog, Tokens, BuyTenCost)

  void BuyKey();
  METHODS(AbstractDialog, BuyKey)

  void Refresh() override;
};

}  // namespace game
