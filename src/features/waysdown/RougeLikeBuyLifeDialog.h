#pragma once

#include "engine/ui/Widgets.h"
#include "model/Refusal.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class RougeLikeLifeBar;

// One more life, for a spare candle or for diamonds.
class RougeLikeBuyLifeDialog final : public AbstractDialog {
 public:
  void OnInit(int id);

  engine::Ref<RougeLikeLifeBar> Lives;
  engine::Ref<engine::ui::Button> UseItem, UseDiamonds;
  engine::Ref<engine::Localizer> ItemCount;
  engine::Ref<CostCell> Cost;
  engine::Ref<engine::SceneObject> BackTomorrow;
  FIELDS(AbstractDialog, Lives, UseItem, UseDiamonds, ItemCount, Cost, BackTomorrow)

  void OnUseItem();
  void OnUseDiamonds();
  METHODS(AbstractDialog, OnUseItem, OnUseDiamonds)

  void Refresh() override;

 private:
  enum BuyType { Item = 1, Diamonds };
  void Buy(BuyType type);
  Refusal WhyNoRoom() const;  // all his candles burn

  int m_Id = 0;
};

}  // namespace game
