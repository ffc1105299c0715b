#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

struct CommonParam;

// One of several rewards, by choice.
class ItemSelectDialog final : public AbstractDialog {
 public:
  // `choose` hears the place in the list. The count multiplies what is shown.
  void SetData(const std::vector<CommonParam>& choices, int count, engine::Callback<void(int)> choose);

  engine::Ref<engine::ui::Grid> Choices;
  FIELDS(AbstractDialog, Choices)

  void OnClickYesBtn();
  METHODS(AbstractDialog, OnClickYesBtn)

 private:
  void Mark(int choice);

  int m_Choice = -1;  // none
  engine::Callback<void(int)> m_Choose;
};

}  // namespace game
