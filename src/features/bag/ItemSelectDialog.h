#pragma once

#include "engine/ui/Widgets.h"
#include "model/RewardData.h"
#include "ui/AbstractDialog.h"

namespace game {

class ItemDetails;
struct CommonParam;

// One of several rewards, by choice.
class ItemSelectDialog final : public AbstractDialog {
 public:
  // `choose` hears the place in the list; without it there is nothing to take yet.
  void SetData(std::vector<RewardData> choices, engine::Callback<void(int)> choose);
  // The count multiplies what is shown.
  void SetData(const std::vector<CommonParam>& choices, int count, engine::Callback<void(int)> choose);

  engine::Ref<engine::ui::Sprite> Board;
  engine::Ref<engine::ui::Grid> Choices;
  engine::Ref<ItemDetails> Details;  // of the chosen one
  engine::Ref<engine::SceneObject> Take;
  FIELDS(AbstractDialog, Board, Choices, Details, Take)

  void OnClickYesBtn();
  METHODS(AbstractDialog, OnClickYesBtn)

 private:
  void Mark(int choice);

  std::vector<RewardData> m_Choices;
  int m_Choice = -1;  // none
  engine::Callback<void(int)> m_Choose;
};

}  // namespace game
