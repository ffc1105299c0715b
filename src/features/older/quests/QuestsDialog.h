#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The quests in their slots.
class QuestsDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> Grid;
  engine::Ref<engine::SceneObject> QuestTaskTemplate;
  FIELDS(AbstractDialog, Grid, QuestTaskTemplate)

  void Refresh() override;
};

}  // namespace game
