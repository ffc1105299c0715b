#pragma once

#include "engine/core/Math.h"
#include "engine/draw/Layers.h"
#include "engine/scene/Component.h"

namespace engine {
class Texture;
}

namespace game {

// Shows effects in a window, between its other parts: a camera of its own draws their layers into the Image
// on its object. "Background" is one that no other camera draws.
class FxVisual final : public engine::Component {
 public:
  engine::LayerMask LayerMask;
  FIELDS(Component, LayerMask)

  // Again when the size of the image has changed.
  void Init();
  // An effect of the battles, as large as there. It stands on a place in the picture, counted from its
  // middle.
  void Play(const std::string& effect, engine::Vector2 place = {0, 0});

  void OnStart() override { Init(); }
  void OnLateUpdate() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  engine::Ref<engine::Texture> m_RenderTexture;
  engine::Ref<engine::SceneObject> m_World;
};

}  // namespace game
