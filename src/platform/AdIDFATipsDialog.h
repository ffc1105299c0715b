#pragma once

#include "ui/AbstractDialog.h"

namespace game {

// Tells that advertisers may recognise the phone. No screen opens it yet, so it has no template.
class AdIDFATipsDialog final : public AbstractDialog {
 public:
  // Both buttons.
  void OnAnswer();
  METHODS(AbstractDialog, OnAnswer)
};

}  // namespace game
