#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace engine {
class SpringPosition;
}

namespace game {

// Stands on the battle's camera. Where the road is longer than the picture, the player drags the view along
// it; it glides on a little, and ends at the edges. Where all is in view, he points at a place of the road by
// dragging.
class CameraManipulator : public engine::Component {
 public:
  float MinX = 0, MaxX = 0;
  float DragCoefficient = 0.75f;  // how soon it comes to rest
  float Momentum = 6;             // how far it goes while the finger goes 1
  FIELDS(Component, MinX, MaxX, DragCoefficient, Momentum)

  // The way between two towers: both are in the picture, if it is wide enough.
  void LookAtRoad(float leftTower, float rightTower);
  bool SeesWholeRoad() const { return MinX == MaxX; }
  std::optional<float> Pointed;  // where on the road the player has dragged to

  // By itself, on a spring; also while the game is paused. Nobody can drag it meanwhile.
  void SlideTo(float x, float springStrength);
  // Whether a place of the road is on the screen.
  bool ContainsPosition(float x) const;

  void OnUpdate() override;

 private:
  bool IsSliding() const;
  // What the finger draws it by, in units of the world.
  float Drag();
  void MoveBy(float way);

  // Of the finger that draws it.
  enum class Hold { None, Pressed, Dragging } m_Hold = Hold::None;
  float m_LastX = 0;     // in pixels
  float m_Velocity = 0;  // units a second
  engine::Ref<engine::SpringPosition> m_Slide;
};

}  // namespace game
