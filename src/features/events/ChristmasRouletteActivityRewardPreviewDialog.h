#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// What is on each of the event's wheels, the best one first.
class ChristmasRouletteActivityRewardPreviewDialog final : public AbstractDialog {
 public:
  void OnInit();

  engine::Ref<engine::ui::Grid> Wheels;
  engine::Ref<engine::SceneObject> WheelTemplate;
  FIELDS(AbstractDialog, Wheels, WheelTemplate)
};

}  // namespace game
