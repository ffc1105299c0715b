#pragma once

#include "ui/AbstractDialog.h"

namespace game {

class BaseItemCell;
class PriceTag;

// Keys for the back door: one, or ten for a little less.
class BuyKeyDialog final : public AbstractDialog {
 public:
  enum Kind { Tavern = 1, Golden };
  void SetData(int kind);

  engine::Ref<BaseItemCell> key_One, key_Ten;
  engine::Ref<PriceTag> BuyOnceCost, BuyTenCost;
  FIELDS(AbstractDialog, key_One, key_Ten, BuyOnceCost, BuyTenCost)

  void OnOne() { BuyKey(1); }
  void OnTen() { BuyKey(10); }
  METHODS(AbstractDialog, OnOne, OnTen)

 private:
  void BuyKey(int count);

  int m_curType = Tavern;
};

}  // namespace game
