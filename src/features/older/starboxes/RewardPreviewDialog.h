#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The star boxes of the chapter on show, with all that is in them.
class RewardPreviewDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::ProgressBar> Bar;  // from the first box to the last
  engine::Ref<engine::ui::Grid> Boxes;
  engine::Ref<engine::SceneObject> BoxTemplate;
  FIELDS(AbstractDialog, Bar, Boxes, BoxTemplate)

  void Refresh() override;
};

}  // namespace game
