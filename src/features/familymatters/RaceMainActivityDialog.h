#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// Family Matters: the families, each with a way up of its own. Not all fight every day.
class RaceMainActivityDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> Families;
  engine::Ref<engine::SceneObject> FamilyTemplate;
  FIELDS(AbstractDialog, Families, FamilyTemplate)

  void Refresh() override;
};

}  // namespace game
