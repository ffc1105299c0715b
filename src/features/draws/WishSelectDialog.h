#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// Whom the player wants to meet behind the second door.
class WishSelectDialog final : public AbstractDialog {
 public:
  // The heroes by their IntBaseUnitId, and the one who is wanted now, or 0.
  void SetData(std::vector<int> heroIds, int wanted, engine::Callback<void(int heroId)> onChosen);

  engine::Ref<engine::ui::Grid> Heroes;
  engine::Ref<engine::SceneObject> HeroTemplate;
  engine::Ref<engine::SceneObject> YesButton;
  FIELDS(AbstractDialog, Heroes, HeroTemplate, YesButton)

  void OnClickYesBtn();
  METHODS(AbstractDialog, OnClickYesBtn)

 private:
  void Mark(int heroId);

  std::vector<int> m_HeroIds;
  int m_Wanted = 0;
  engine::Callback<void(int)> m_OnChosen;
};

}  // namespace game
