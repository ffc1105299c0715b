/*
 * Shifts its object sideways by a share of the camera's local x, counted from where it stood at
 * the start: 0.2 and a camera at 5 give 1.
 */
#include "battle/view/ParallaxLayer.h"

#include "engine/core/Class.h"
#include "engine/draw/Camera.h"
#include "foundation/ScreenUtils.h"

namespace game {

REGISTER(ParallaxLayer)

void ParallaxLayer::OnLateUpdate() {
  const engine::Camera* camera = ScreenUtils::ParallaxCamera();
  if (camera)
    Host()->SetLocalPosition(
        {m_Original.x + camera->Host()->LocalPosition().x * MoveScaleX, m_Original.y, 0});
}

}  // namespace game
