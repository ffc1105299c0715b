#pragma once

#include <optional>

#include "engine/core/EnumTable.h"
#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"

namespace game {

ENUM(VfxScaleMode, AsUsual = -1, MatchUnitHeight, MatchUnitWidth, MatchUnitSize, UseProvidedXYScales);
ENUM(VfxAlignment, AsUsual = -1, Root, AboveHealthBar, Center, NamedBone, Ground, Sky);

// Asks for an effect on an object (Carrier) or, without one, at a place. What isn't set is as usual for that
// effect.
struct PlayVfxEvent {
  std::string Vfx;
  float Seconds = -1;  // below 0 for its own time
  engine::Ref<engine::SceneObject> Carrier;
  engine::Vector2 Place{0};
  std::optional<bool> StaysWithCarrier;
  VfxScaleMode ScaleMode = VfxScaleMode::AsUsual;
  VfxAlignment Align = VfxAlignment::AsUsual;
  std::string Bone;  // of the carrier
  bool TurnsWithBone = false, FollowsBone = false;
  engine::Vector2 Offset{0};
  engine::Vector2 Scale{1};  // of its usual size
  bool IsOnTop = false;
  std::optional<int> SortOrder;            // if its carrier is no figure, which has its own
  bool IsUpright = false;                  // however its carrier is turned
  engine::Ref<engine::SceneObject> Owner;  // it ends with this, if not before
};

}  // namespace game
