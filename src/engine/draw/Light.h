#pragma once

#include "engine/scene/Component.h"

namespace engine {

// Stores its colour for those who ask; scenes are drawn without lighting.
class Light : public Component {
 public:
  engine::Color Color;
  FIELDS(Component, Color)
};

}  // namespace engine
