#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// Buttons for who develops the game: they change the battle on the screen, or ask the server for goods. The
// back-quote key opens and closes it.
class CheatConsole final : public AbstractDialog {
 public:
  static void ToggleCheatConsole();

  engine::Ref<engine::SceneObject> Columns;
  FIELDS(AbstractDialog, Columns)

  bool DoShow() override;
  // What lies below goes on.
  bool IsFloating() const override { return true; }
};

}  // namespace game
