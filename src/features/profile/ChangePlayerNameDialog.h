#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The player calls himself something else. The server says whether he may.
class ChangePlayerNameDialog final : public AbstractDialog {
 public:
  void SetData();

  engine::Ref<engine::ui::TextInput> NameInput;
  FIELDS(AbstractDialog, NameInput)

  void OnClickYes();
  METHODS(AbstractDialog, OnClickYes)
};

}  // namespace game
