#pragma once

#include "features/older/defeat/LoseDialog.h"

namespace game {

struct BattleSave;

// After a defeat on an old map: what it still brought, and which goals the player has reached there so far.
class PvELoseDialog final : public LoseDialog {
 public:
  // With the gold that he picked up meanwhile. The battle has its row.
  void SetData(const BattleSave& battle, int pickedUpGold);

  engine::Ref<engine::SceneObject> Goals;  // by GateObjective
  FIELDS(LoseDialog, Goals)
};

}  // namespace game
