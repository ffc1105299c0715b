#pragma once

#include "features/older/defeat/LoseDialog.h"

namespace game {

// After a defeat in the older league: who was stronger, and the points until then. Without such a battle it
// doesn't open.
class PvPLoseDialog final : public LoseDialog {
 public:
  engine::Ref<engine::ui::Sprite> Opponent;
  engine::Ref<engine::ui::Label> VPLabel;
  FIELDS(LoseDialog, Opponent, VPLabel)

  bool DoShow() override;
};

}  // namespace game
