#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/draw/Layers.h"
#include "engine/scene/Component.h"

namespace engine {

class Texture;

// Looks at the scene along its object's z axis, without perspective, and draws the layers of its mask.
class Camera : public Component {
 public:
  float OrthographicSize = 5;  // half the height that it shows, in world units
  float Near = -10, Far = 1000;
  // Where on the target it draws, as fractions.
  Rect Viewport{0, 0, 1, 1};
  // With an alpha of 0 a screen keeps what earlier cameras drew, and a target texture is cleared.
  Color ClearColor{0, 0, 0, 0};
  LayerMask CullingMask;
  // Cameras draw one after the other; of equals, the earlier created one first.
  int Order = 0;
  // Instead of the screen.
  Ref<Texture> Target;
  FIELDS(Component, OrthographicSize, Near, Far, Viewport, ClearColor, CullingMask, Order, Target)

  // Width by height of what it shows; that of its viewport unless it was set. 0 unsets it.
  float Aspect() const;
  void SetAspect(float aspect) { m_Aspect = aspect; }

  // Pixels from the lower left of the target, and the distance from the camera. And back.
  Vector3 WorldToScreen(Vector3 world) const;
  Vector3 ScreenToWorld(Vector3 screen) const;
  // With 0..1 inside its viewport in place of pixels.
  Vector3 WorldToViewport(Vector3 world) const;
  Vector3 ViewportToWorld(Vector3 viewport) const;

  Matrix4 WorldToClip() const;

  // Those that are on, in the order in which they draw.
  static std::vector<Camera*> All();
  // The one on an object tagged "MainCamera", else the first that draws on the screen, or none.
  static Camera* Main();

 private:
  Rect PixelArea() const;
  Matrix4 WorldToCamera() const;
  float m_Aspect = 0;
};

}  // namespace engine
