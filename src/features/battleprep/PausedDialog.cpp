#include "features/battleprep/PausedDialog.h"

#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/ConfigConstants.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/io/Preferences.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "features/lobby/MainScreenView.h"
#include "foundation/AudioManager.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/OriginalTimeUtils.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

static void ShowPercentage(engine::ui::Label& label, float volume) {
  label.SetText(engine::Format("{0}%", engine::RoundToInt(volume * 100)));
}

bool PausedDialog::DoShow() {
  if (!StageManager::FindBattle()) return false;
  OriginalTimeUtils::Pause();
  EventManager::AddListener<GameResumedEvent, &PausedDialog::OnResumed>(this);
  if (const auto* stage = dynamic_cast<const PvEBattlePrototype*>(&StageManager::FindBattle()->Prototype))
    StageName->SetTerm(stage->Title);
  MusicVolumeSlider->SetValue(AudioManager::Instance()->GetMusicVolume());
  SfxVolumeSlider->SetValue(AudioManager::Instance()->GetSfxVolume());
  ShowPercentage(*MusicVolumePercentage, MusicVolumeSlider->Value());
  ShowPercentage(*SfxVolumePercentage, SfxVolumeSlider->Value());
  return AbstractDialog::DoShow();
}

void PausedDialog::DoHide() {
  EventManager::RemoveListener<GameResumedEvent, &PausedDialog::OnResumed>(this);
  OriginalTimeUtils::Resume();
}

void PausedDialog::OnResumed() {
  CloseDialog();
}

void PausedDialog::OnMusicVolumeChange() {
  float volume = MusicVolumeSlider->Value();
  engine::Preferences::Set(ConfigConstants::PlayerSettingsMusicVolume, volume);
  EventManager::QueueEvent(MusicVolumeChangeEvent{volume});
  ShowPercentage(*MusicVolumePercentage, volume);
}

void PausedDialog::OnSfxVolumeChanged() {
  float volume = SfxVolumeSlider->Value();
  engine::Preferences::Set(ConfigConstants::PlayerSettingsSoundVolume, volume);
  EventManager::QueueEvent(SoundVolumeChangeEvent{volume});
  ShowPercentage(*SfxVolumePercentage, volume);
}

void PausedDialog::BTN_BackToMainScreen() {
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "UI/PAUSEUI/PAUSEGAMEDES",
                                                     engine::Bind<&PausedDialog::Quit>(this));
}

void PausedDialog::Quit() {
  EventManager::QueueEvent(GameQuitEvent{&StageManager::FindBattle()->Prototype});
  TransitionEffectManager::ChangeState<MainScreenState>();
}

REGISTER(PausedDialog)

}  // namespace game
