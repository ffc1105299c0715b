#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

struct Price;

// One price. Its colour tells whether the player can pay it.
class CostCell final : public engine::Component {
 public:
  void SetData(const Price& price);

  engine::Ref<engine::ui::Sprite> ResIcon;
  engine::Ref<engine::ui::Label> ResNumLb;
  FIELDS(Component, ResIcon, ResNumLb)
};

}  // namespace game
