#pragma once

#include "engine/draw/Layers.h"
#include "engine/scene/Component.h"

namespace engine {
class Texture;
}

namespace game {

// Shows effects in a window, between its other parts: a camera of its own draws their layers into the Image
// on its object. One unit of the world is one pixel there.
class FxVisual final : public engine::Component {
 public:
  engine::LayerMask LayerMask;
  FIELDS(Component, LayerMask)

  // Again when the size of the image has changed.
  void Init();

  void OnStart() override { Init(); }
  void OnDestroy() override;

 private:
  engine::Ref<engine::Texture> m_RenderTexture;
};

}  // namespace game
