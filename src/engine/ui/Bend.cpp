/*
 * Lays x along a circle as arc length and adds y to the radius, so the point 0, 0 stays in place.
 */
#include "engine/ui/Bend.h"

#include "engine/core/Class.h"

namespace engine::ui {

REGISTER(Bend)

void Bend::ChangeMesh(Triangles& triangles) {
  for (Corner& corner : triangles) {
    float angle = corner.Position.x / Radius, distance = Radius + corner.Position.y;
    corner.Position.x = distance * std::sin(angle);
    corner.Position.y = distance * std::cos(angle) - Radius;
  }
}

}  // namespace engine::ui
