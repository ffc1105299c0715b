/*
 * Draws effects with a camera on this object into a texture, which the Image beside it shows. Init
 * makes the texture and sets up the camera, and has to run again when the image changes its size.
 * Play hangs each effect under a separate object, created on first use, that follows this one in
 * every late update and so stays before the camera. Disabling hides that object until the next
 * Play.
 */
#include "battle/view/FxVisual.h"

#include <bit>

#include "battle/view/CompiledVfx.h"
#include "battle/view/CompiledVfxFactory.h"
#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

namespace game {

void FxVisual::Init() {
  auto* image = Get<engine::ui::Image>();
  int width = engine::TruncateToInt(image->Width()), height = engine::TruncateToInt(image->Height());
  if (!m_RenderTexture || m_RenderTexture->Width() != width || m_RenderTexture->Height() != height) {
    Destroy(m_RenderTexture);
    m_RenderTexture = engine::Texture::CreateTarget(width, height);
  }
  auto* camera = Host()->GetOrAdd<engine::Camera>();
  camera->Target = m_RenderTexture;
  camera->ClearColor.A = 0;
  camera->CullingMask = LayerMask;
  camera->OrthographicSize = static_cast<float>(engine::Screen::Height()) / 2;
  camera->Near = -10;
  camera->Far = 10;
  image->SetTexture(m_RenderTexture);
}

// What stands in the window itself would be drawn with it, so the effect has a place of its own.
void FxVisual::Play(const std::string& effect, engine::Vector2 place) {
  constexpr float pixelsForOne = 100;
  // The camera sees as many units as the screen is high, squeezed into the image. For a screen of
  // 1080 and an image of 540, one pixel is 2 units and the effect is scaled by 200.
  const float unitsForPixel =
      static_cast<float>(engine::Screen::Height()) / Get<engine::ui::Image>()->Height();
  if (!m_World) m_World = engine::SceneObject::Create("Effects");
  m_World->SetActive(true);
  engine::SceneObject* played = CompiledVfxFactory::Play(effect, {0, 0})->Host();
  played->SetParent(m_World);
  played->SetLocalPosition(engine::Vector3(place * unitsForPixel, 0));
  played->SetLocalScale(engine::Vector3(pixelsForOne * unitsForPixel));
  // Turns the mask into a layer number by its lowest set bit: 0b1000 gives layer 3. The mask must
  // not be empty.
  played->SetLayerOfTree(std::countr_zero(LayerMask.Bits));
}

void FxVisual::OnLateUpdate() {
  if (m_World) m_World->SetPosition(Host()->Position());
}

void FxVisual::OnDisable() {
  if (m_World) m_World->SetActive(false);
}

void FxVisual::OnDestroy() {
  Destroy(m_World);
  Destroy(m_RenderTexture);
}

REGISTER(FxVisual)

}  // namespace game
