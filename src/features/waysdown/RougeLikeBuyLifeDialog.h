#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class RougeLikeLifeBar;

// One more life, for a spare candle or for diamonds.
class RougeLikeBuyLifeDialog final : public AbstractDialog {
 public:
  void OnInit(int id);

  engine::Ref<RougeLikeLifeBar> Lives;
  engine::Ref<engine::ui::Button> UseItem;
  engine::Ref<engine::Localizer> ItemCount;
  engine::Ref<CostCell> Cost;
  FIELDS(AbstractDialog, Lives, UseItem, ItemCount, Cost)

  void OnUseItem();
  void OnUseDiamonds();
  METHODS(AbstractDialog, OnUseItem, OnUseDiamonds)

  void Refresh() override;

 private:
  enum BuyType { Item = 1, Diamonds };
  void Buy(BuyType type);
  // Whether there is a candle to light; if not, he is told.
  bool HasRoom() const;

  int m_Id = 0;
};

}  // namespace game
