#pragma once

#include "ui/AbstractDialog.h"

namespace game {

// Asks the player to look at the game's page.
class LikeFbDialog final : public AbstractDialog {
 public:
  void OnLike();
  METHODS(AbstractDialog, OnLike)
};

}  // namespace game
