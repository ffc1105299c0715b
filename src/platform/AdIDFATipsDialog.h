#pragma once

#include "ui/AbstractDialog.h"

namespace game {

// Tells that advertisers may recognise the phone. No screen opens it yet.
class AdIDFATipsDialog final : public AbstractDialog {
 public:
  // Both buttons.
  void OnAnswer();
  METHODS(AbstractDialog, OnAnswer)
};

}  // namespace game
