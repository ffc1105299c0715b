#include "ui/VolumeSettings.h"

#include "data/ConfigConstants.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/io/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "foundation/AudioManager.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"

namespace game {

static void ShowPercentage(engine::ui::Label& label, float volume) {
  label.SetText(engine::ToText(volume, "0%"));
}

// The sliders tell only of a value that they did not have.
void VolumeSettings::OnEnable() {
  const AudioManager& audio = *AudioManager::Instance();
  MusicVolumeSlider->SetValue(audio.GetMusicVolume());
  SfxVolumeSlider->SetValue(audio.GetSfxVolume());
  ShowPercentage(*MusicVolumePercentage, audio.GetMusicVolume());
  ShowPercentage(*SfxVolumePercentage, audio.GetSfxVolume());
}

void VolumeSettings::OnMusicVolumeChange() {
  float volume = MusicVolumeSlider->Value();
  engine::Preferences::Set(ConfigConstants::PlayerSettingsMusicVolume, volume);
  EventManager::QueueEvent(MusicVolumeChangeEvent{volume});
  ShowPercentage(*MusicVolumePercentage, volume);
}

void VolumeSettings::OnSfxVolumeChanged() {
  float volume = SfxVolumeSlider->Value();
  engine::Preferences::Set(ConfigConstants::PlayerSettingsSoundVolume, volume);
  EventManager::QueueEvent(SoundVolumeChangeEvent{volume});
  ShowPercentage(*SfxVolumePercentage, volume);
}

REGISTER(VolumeSettings)

}  // namespace game
