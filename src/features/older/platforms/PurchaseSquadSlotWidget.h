#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

class CostCell;
struct SquadSlotPrototype;

// A place for one more squad: from which level on there is one; then the player opens it. Where a setting
// allows that, he may buy it earlier.
class PurchaseSquadSlotWidget final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> Board;  // gone when there is nothing to open
  engine::Ref<engine::Localizer> SquadLabel, LevelLabel;
  engine::Ref<engine::SceneObject> UnlockNowButton, GemButton;
  engine::Ref<CostCell> Cost;
  FIELDS(Refreshed, Board, SquadLabel, LevelLabel, UnlockNowButton, GemButton, Cost)

  void OnPurchaseSlot();
  METHODS(Refreshed, OnPurchaseSlot)

  // What opens a squad's place; none where it is open.
  static const SquadSlotPrototype* SlotToOpen(int squadIndex);

  void Init(int squadIndex);
  void Refresh() override;

 private:
  int m_Index = 0;
};

}  // namespace game
