#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// One price. Its colour tells whether the player can pay it.
class CostCell final : public engine::Component {
 public:
  // {kind, id, amount}, as tables have it.
  void SetData(const std::vector<int>& price);

  engine::Ref<engine::ui::Sprite> ResIcon;
  engine::Ref<engine::ui::Label> ResNumLb;
  FIELDS(Component, ResIcon, ResNumLb)
};

}  // namespace game
