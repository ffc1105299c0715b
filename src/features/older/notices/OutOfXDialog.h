#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
enum class ResourceType : int;

// The player lacks something, and reads where more of it comes from. Prices say that by themselves: see
// Price.
class OutOfXDialog final : public AbstractDialog {
 public:
  // Gold, gems or energy.
  void Init(ResourceType type, int missingAmount);

  engine::Ref<engine::ui::Label> TitleLabel, BodyLabel;
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::SceneObject> EnergyRoot, StoreRoot;  // a refill; the way to the shop
  engine::Ref<CostCell> EnergyRefillCost;
  FIELDS(AbstractDialog, TitleLabel, BodyLabel, Icon, EnergyRoot, StoreRoot, EnergyRefillCost)

  void GoToStore();
  void BuyEnergyRefill();
  METHODS(AbstractDialog, GoToStore, BuyEnergyRefill)
};

}  // namespace game
