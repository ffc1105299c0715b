#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// Tells what new levels bring.
class PlayerLevelUpDialog final : public AbstractDialog {
 public:
  // Opens it when the player has risen since the last time.
  static void Congratulate();

  // Mostly it is one level.
  void Show(int before, int now);

  engine::Ref<engine::ui::Sprite> Board;
  engine::Ref<engine::Localizer> TopLevelLb;
  engine::Ref<engine::ui::Grid> Lines;
  engine::Ref<engine::SceneObject> Line;  // the template of each
  engine::Ref<engine::ui::Grid> Presents;
  FIELDS(AbstractDialog, Board, TopLevelLb, Lines, Line, Presents)
};

}  // namespace game
