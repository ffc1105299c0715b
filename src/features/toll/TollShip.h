#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// How a ship looks at its level. Its object lies on the water.
class TollShip final : public engine::Component {
 public:
  void SetData(int level);

  engine::Ref<engine::ui::Sprite> Picture;
  FIELDS(Component, Picture)
};

}  // namespace game
