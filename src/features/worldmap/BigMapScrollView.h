#pragma once

#include "features/campaign/StageScrollView.h"

namespace game {

// The map of the world under two fingers, or under the wheel of a mouse.
class BigMapScrollView final : public StageScrollView {
 public:
  // Draws a place to the middle of the window, or as near as the paper allows: around it there is only the
  // table.
  void CenterOn(const engine::SceneObject* place);
  // From above all of the world to one place in it.
  engine::Routine FlyTo(const engine::SceneObject* place);

  void OnCreate() override;
  void OnUpdate() override;

 private:
  engine::SceneObject* Map() const;
  // At which the picture just fills the window. It grows by a quarter.
  float SmallestScale() const;
  // The point of the screen keeps its place on the map.
  void Zoom(float factor, engine::Vector2 screenPoint);

  float m_Span = 0;  // between two fingers; 0 without them
};

}  // namespace game
