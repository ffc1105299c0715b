#pragma once

#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class ItemDetails;

// Keys for the back door: one, or ten for a little less.
class BuyKeyDialog final : public AbstractDialog {
 public:
  enum Kind { Tavern = 1, Golden };
  void SetData(int kind);

  engine::Ref<ItemDetails> Key;
  engine::Ref<CostCell> BuyOnceCost, BuyTenCost;
  FIELDS(AbstractDialog, Key, BuyOnceCost, BuyTenCost)

  void OnOne() { BuyKey(1); }
  void OnTen() { BuyKey(10); }
  METHODS(AbstractDialog, OnOne, OnTen)

  void Refresh() override;

 private:
  void BuyKey(int count);

  int m_curType = Tavern;
};

}  // namespace game
