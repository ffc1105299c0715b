#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

struct AbstractBattlePrototype;

// The player has left a battle before its end.
struct GameQuitEvent {
  const AbstractBattlePrototype* Battle;
};

// The battle stands still for as long as this is open.
class PausedDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::Localizer> StageName;
  engine::Ref<engine::SceneObject> GiveUp, StartOver;  // the latter for an advert
  engine::Ref<engine::ui::Grid> SoFar;                 // for battles without goals
  engine::Ref<engine::SceneObject> Standing;           // the template of each line
  FIELDS(AbstractDialog, StageName, GiveUp, StartOver, SoFar, Standing)

  void OnResume() { CloseDialog(); }
  void OnRestartBtnClick();
  // Asks first.
  void BTN_BackToMainScreen();
  METHODS(AbstractDialog, OnResume, OnRestartBtnClick, BTN_BackToMainScreen)

  bool DoShow() override;
  void DoHide() override;

 private:
  void Quit();
  void OnResumed();
};

}  // namespace game
