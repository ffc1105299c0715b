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
  engine::Ref<engine::ui::Slider> MusicVolumeSlider, SfxVolumeSlider;
  engine::Ref<engine::ui::Label> MusicVolumePercentage, SfxVolumePercentage;
  FIELDS(AbstractDialog, StageName, MusicVolumeSlider, SfxVolumeSlider, MusicVolumePercentage,
         SfxVolumePercentage)

  void OnResume() { CloseDialog(); }
  // Asks first.
  void BTN_BackToMainScreen();
  void OnMusicVolumeChange();
  void OnSfxVolumeChanged();
  METHODS(AbstractDialog, OnResume, BTN_BackToMainScreen, OnMusicVolumeChange, OnSfxVolumeChanged)

  bool DoShow() override;
  void DoHide() override;

 private:
  void Quit();
  void OnResumed();
};

}  // namespace game
