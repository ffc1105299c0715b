/*
 * Converts between places in the world, in a camera's viewport and on its target, and picks the
 * cameras that are on. The screen functions go through the viewport ones, and these use the same
 * placement as the clip matrix: the host's position and rotation, without its scale. Sizes are
 * read from the target or the screen at each call, so a resize needs no update here.
 */
#include "engine/draw/Camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Class.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "engine/scene/World.h"

namespace engine {

REGISTER(Camera)

Rect Camera::PixelArea() const {
  const Texture* target = Target;
  auto width = static_cast<float>(target ? target->Width() : Screen::Width());
  auto height = static_cast<float>(target ? target->Height() : Screen::Height());
  return {Viewport.X * width, Viewport.Y * height, Viewport.Width * width, Viewport.Height * height};
}

float Camera::Aspect() const {
  if (m_Aspect > 0) return m_Aspect;
  Rect area = PixelArea();
  return area.Height > 0 ? area.Width / area.Height : 1;
}

Matrix4 Camera::WorldToCamera() const {
  return glm::inverse(FromPlacement(Host()->Position(), Host()->Rotation(), One3));
}

Matrix4 Camera::WorldToClip() const {
  // Near lands at -1 and Far at 1. With -10 and 1000 the depth is 1010, and z = -10 gives -20/1010
  // - 1 + 20/1010 = -1. The floor on the size and the depth of 1 prevent a division by zero.
  float half = std::max(OrthographicSize, 0.00001f);
  float depth = Far - Near != 0 ? Far - Near : 1;
  Matrix4 toClip = glm::scale(Matrix4(1), {1 / (half * Aspect()), 1 / half, 2 / depth});
  toClip[3][2] = -1 - 2 * Near / depth;
  return toClip * WorldToCamera();
}

Vector3 Camera::WorldToViewport(Vector3 world) const {
  Vector3 point(WorldToCamera() * Vector4(world, 1));
  return {point.x / (2 * OrthographicSize * Aspect()) + 0.5f, point.y / (2 * OrthographicSize) + 0.5f,
          point.z};
}

Vector3 Camera::ViewportToWorld(Vector3 viewport) const {
  Vector3 point((viewport.x - 0.5f) * 2 * OrthographicSize * Aspect(),
                (viewport.y - 0.5f) * 2 * OrthographicSize, viewport.z);
  return Host()->Position() + Host()->Rotation() * point;
}

Vector3 Camera::WorldToScreen(Vector3 world) const {
  Vector3 point = WorldToViewport(world);
  Rect area = PixelArea();
  return {area.X + point.x * area.Width, area.Y + point.y * area.Height, point.z};
}

Vector3 Camera::ScreenToWorld(Vector3 screen) const {
  Rect area = PixelArea();
  return ViewportToWorld({(screen.x - area.X) / area.Width, (screen.y - area.Y) / area.Height, screen.z});
}

std::vector<Camera*> Camera::All() {
  std::vector<Camera*> cameras = World::FindAll<Camera>();
  std::erase_if(cameras, [](Camera* camera) { return !camera->IsOn(); });
  std::stable_sort(cameras.begin(), cameras.end(), [](Camera* a, Camera* b) { return a->Order < b->Order; });
  return cameras;
}

Camera* Camera::Main() {
  // The tag is looked for in the whole list first, so a tagged camera wins even if it draws later
  // or into a texture.
  std::vector<Camera*> cameras = All();
  for (Camera* camera : cameras)
    if (camera->Host()->Tag() == "MainCamera") return camera;
  for (Camera* camera : cameras)
    if (!camera->Target) return camera;
  return nullptr;
}

}  // namespace engine
