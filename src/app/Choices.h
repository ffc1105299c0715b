#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

namespace app {

struct Choice {
  engine::SceneObject* Object;
  engine::Vector2 Place;  // on the screen
  bool IsNextStep;        // the button that the screen suggests
};

// What a finger could tap now.
std::vector<Choice> Choices();

}  // namespace app
