#include "ui/UILoopTitleGrid.h"

#include "engine/core/Class.h"
#include "engine/ui/Listener.h"

namespace game {

void UILoopTitleGrid::ForgetTouches(engine::SceneObject* cell) {
  if (auto* listener = cell->Find<engine::ui::Listener>()) listener->Clear();
}

REGISTER(UILoopTitleGrid)

}  // namespace game
