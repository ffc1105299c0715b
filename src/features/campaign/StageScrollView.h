#pragma once

#include "engine/ui/ScrollView.h"

namespace game {

// Scrolls a painted world, which always fills the window: no further than the picture reaches, whatever
// stands out of it.
class StageScrollView : public engine::ui::ScrollView {
 public:
  engine::Rect ContentBox() override;
  void OnUpdate() override;
};

}  // namespace game
