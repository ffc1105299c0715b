#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// What this round of the toll brings, and what the next one will.
class OnHookRewardInfoDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> Now, Next;
  engine::Ref<engine::SceneObject> LineTemplate, LastRound;
  FIELDS(AbstractDialog, Now, Next, LineTemplate, LastRound)

  void Refresh() override;
};

}  // namespace game
