#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractTopHud.h"

namespace game {

// The ways from the main screen to all that there is. What a feature shows there is a component of its own:
// it looks after itself.
class MainScreenTopHud final : public AbstractTopHud {
 public:
  engine::Ref<engine::ui::Label> StageNameLb, Price;
  engine::Ref<engine::ui::Sprite> PlayBtnBg;  // the people of the next enemy
  engine::Ref<engine::Localizer> PlayBtn;
  // The next feature that the player can win; what is left to do, once he has won all.
  engine::Ref<engine::SceneObject> UnLockTipObj;
  engine::Ref<engine::Localizer> UnLockTipLabel;
  engine::Ref<engine::ui::Sprite> UnLockTipIcon;
  FIELDS(AbstractTopHud, StageNameLb, Price, PlayBtnBg, PlayBtn, UnLockTipObj, UnLockTipLabel, UnLockTipIcon)

  // The next battle, or the next chapter.
  void GoToMapChooser();
  void OnSettings();
  METHODS(AbstractTopHud, GoToMapChooser, OnSettings)

  void OnEnable() override;
  void Refresh() override;
  void ShowHud(IHudParent* parent) override;
  // Asks whether to close the game.
  void OnBackButton() override;

 private:
  void OnSetUnLockTip();
  engine::Routine ShowNews();
};

}  // namespace game
