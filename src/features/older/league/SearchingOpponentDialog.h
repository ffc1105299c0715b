#pragma once

#include "ui/AbstractDialog.h"

namespace game {

// Looks for an opponent in the older league, and then shows him.
class SearchingOpponentDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::SceneObject> Searching, Found;
  float ShowTimeMin = 2, ShowTimeMax = 6;  // how many seconds that takes
  float PauseOnFound = 1;
  FIELDS(AbstractDialog, Searching, Found, ShowTimeMin, ShowTimeMax, PauseOnFound)

  bool DoShow() override;

 private:
  engine::Routine WaitThenAct();
};

}  // namespace game
