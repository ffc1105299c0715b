#include "battle/view/FxVisual.h"

#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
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

void FxVisual::OnDestroy() {
  Destroy(m_RenderTexture);
}

REGISTER(FxVisual)

}  // namespace game
