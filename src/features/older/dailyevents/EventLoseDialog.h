#pragma once

#include "features/older/defeat/LoseDialog.h"

class RewardList;

namespace game {

class ChestDisplay;

// After a defeat in the event of the day: the chest is still there. Without such a battle it doesn't open.
class EventLoseDialog final : public LoseDialog {
 public:
  engine::Ref<ChestDisplay> Chest;
  FIELDS(LoseDialog, Chest)

  // What the battle has brought all the same: gold and experience.
  void SetData(const ::RewardList& rewards);
  bool DoShow() override;
};

}  // namespace game
