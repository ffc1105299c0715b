/*
 * Asks the widget on the same object, if there is one, for a new mesh.
 */
#include "engine/ui/MeshEffect.h"

#include "engine/ui/Widget.h"

namespace engine::ui {

void MeshEffect::MarkChanged() {
  if (auto* widget = Find<Widget>()) widget->MarkChanged();
}

}  // namespace engine::ui
