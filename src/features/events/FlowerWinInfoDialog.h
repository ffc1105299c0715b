#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// What the side of the flower quarrel that wins gets.
class FlowerWinInfoDialog final : public AbstractDialog {
 public:
  void SetData(int side);

  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::Localizer> Title, Content;
  FIELDS(AbstractDialog, Rewards, Title, Content)
};

}  // namespace game
