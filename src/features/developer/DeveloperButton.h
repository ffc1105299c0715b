#pragma once

#include "engine/ui/Widgets.h"

namespace game {

// Something that a developer can do; its text is not translated.
struct DeveloperAction {
  std::string Label;
  void (*Do)();
};

void ShowActions(engine::ui::Grid& list, const std::vector<DeveloperAction>& actions);

}  // namespace game
