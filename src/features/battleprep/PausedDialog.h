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
  FIELDS(AbstractDialog, StageName)

  void OnResume() { CloseDialog(); }
  // Asks first.
  void BTN_BackToMainScreen();
  METHODS(AbstractDialog, OnResume, BTN_BackToMainScreen)

  bool DoShow() override;
  void DoHide() override;

 private:
  void Quit();
  void OnResumed();
};

}  // namespace game
