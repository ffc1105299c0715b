#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class HeroIconItem;
struct HeroData;

// Sends a card home for good. What it leaves is seen before.
class ReductionDetailDialog final : public AbstractDialog {
 public:
  void SetData(const std::shared_ptr<HeroData>& card);

  engine::Ref<HeroIconItem> Leaving;
  engine::Ref<engine::ui::Grid> WhatStays;
  engine::Ref<CostCell> Price;
  FIELDS(AbstractDialog, Leaving, WhatStays, Price)

  void OnReductionClick();
  METHODS(AbstractDialog, OnReductionClick)

  std::string HudTemplateName() const override { return "CommonTopHud"; }

 private:
  void SendHome();

  std::shared_ptr<HeroData> m_Card;
};

}  // namespace game
