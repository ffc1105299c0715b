#pragma once

#include "features/tickets/PurchaseCommands.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class ItemDetails;

// Keys for the back door: one, or ten for a little less.
class BuyKeyDialog final : public AbstractDialog {
 public:
  void SetData(KeyKind kind);

  engine::Ref<ItemDetails> Key;
  engine::Ref<CostCell> BuyOnceCost, BuyTenCost;
  FIELDS(AbstractDialog, Key, BuyOnceCost, BuyTenCost)

  void OnOne() { BuyKey(1); }
  void OnTen() { BuyKey(10); }
  METHODS(AbstractDialog, OnOne, OnTen)

  void Refresh() override;

 private:
  void BuyKey(int count);

  KeyKind m_curType = KeyKind::Tavern;
};

}  // namespace game
