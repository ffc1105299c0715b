/*
 * Moves an object onto a point of its target's box, late in each frame. The base class works out
 * that point in world space, from a collider if the target's tree has one and otherwise from the
 * widget's area. MoveTo then places the object in one of two ways: directly, or through the world
 * and UI cameras.
 */
#include "ui/AlignWithTarget.h"

#include "engine/core/Class.h"
#include "engine/scene/BoxCollider.h"
#include "engine/ui/Element.h"
#include "engine/ui/UICamera.h"
#include "foundation/ScreenUtils.h"
#include "foundation/TransformExtensions.h"

namespace game {

using engine::Vector3;

void AlignWithTarget::OnLateUpdate() {
  if (!Target) return;
  auto* collider = Target->FindInTree<engine::Collider>(engine::Include::Inactive);
  engine::SceneObject* body = collider ? collider->Host() : Target.Get();
  engine::Bounds box = collider ? collider->Box() : engine::Bounds();
  if (auto* widget = collider ? nullptr : Target->Find<engine::AreaOwner>()) {
    const engine::Rect area = widget->Area();
    box = {Vector3(area.Center(), 0), Vector3(area.Width, area.Height, 0) * 0.5f};
  }
  // With a box 200 wide, an Offset of 1 in x adds 200 * 1 * 0.5 = 100, which is the right edge.
  MoveTo(body->ToWorld(box.Center + box.Size() * Offset * 0.5f));
}

void AlignWithTargetUI::MoveTo(engine::Vector3 worldPosition) {
  Host()->SetPosition(worldPosition);
  TransformExtensions::SetLocalZ(Host(), 0);
}

void AlignWithTargetWorldObject::MoveTo(engine::Vector3 worldPosition) {
  const engine::Camera* worldCamera = ScreenUtils::ParallaxCamera();
  auto* element = Host()->FindInParents<engine::ui::Element>();
  auto* uiCamera = element ? engine::ui::UICamera::ForLayer(element->DrawnLayer()) : nullptr;
  if (worldCamera && uiCamera)
    ScreenUtils::WorldToUIPosition(Host(), worldPosition, *worldCamera, *uiCamera->Camera());
}

REGISTER(AlignWithTargetUI)
REGISTER(AlignWithTargetWorldObject)

}  // namespace game
