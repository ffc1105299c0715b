#pragma once

#include "ui/AbstractDialog.h"

namespace game {

// What players ask most, and where to ask more.
class HelpDialog final : public AbstractDialog {
 public:
  void OnForum();
  void OnPage();
  METHODS(AbstractDialog, OnForum, OnPage)
};

}  // namespace game
