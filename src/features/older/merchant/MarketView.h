#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractTopHud.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"

namespace game {

class CostCell;
class Countdown;

// The merchant's stall.
class MerchantState final : public AbstractGameState {
 public:
  MerchantState() : AbstractGameState("merchant", "UI/Screen/MarketView", "UI/TopHud/MarketTopHud") {}
};

// All that he has. Nothing takes a price here: the server doesn't know of him.
class MarketView final : public AbstractUIView {
 public:
  engine::Ref<engine::ui::Grid> Goods;
  engine::Ref<engine::SceneObject> GoodsTemplate;
  engine::Ref<Countdown> NewGoodsIn;
  engine::Ref<CostCell> ResetCost;
  engine::Ref<engine::SceneObject> MoreSpace;  // while there are shelves for sale
  engine::Ref<CostCell> SlotCost;
  FIELDS(AbstractUIView, Goods, GoodsTemplate, NewGoodsIn, ResetCost, MoreSpace, SlotCost)

  void Activate(AbstractGameState*) override {}
  void Cleanup(AbstractGameState*) override {}
  void Refresh() override;

  void OnNewGoods();
  void OnBuySlot();
  METHODS(AbstractUIView, OnNewGoods, OnBuySlot)
};

class MarketTopHud final : public AbstractTopHud {
 public:
  void ShowHud(IHudParent*) override {}
  void OnBackButton() override;
};

}  // namespace game
