/*
 * Takes the bounds of the Backdrop as the content to scroll, or an empty box without one, and
 * restricts the position after the base class has moved it in each update.
 */
#include "features/campaign/StageScrollView.h"

#include "engine/core/Class.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollBar.h"

namespace game {

engine::Rect StageScrollView::ContentBox() {
  const auto* picture = Host()->FindInTree<engine::ui::Backdrop>();
  if (!picture) return {};
  const engine::Bounds bounds = picture->BoundsIn(Host());
  return {bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y};
}

void StageScrollView::OnUpdate() {
  ScrollView::OnUpdate();
  RestrictWithinBounds();
}

REGISTER(StageScrollView)

}  // namespace game
