#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// How loud the music and the noises are: the player's choice, kept on his device. Its template is
// UI/VolumeSettings.
class VolumeSettings final : public engine::Component {
 public:
  engine::Ref<engine::ui::Slider> MusicVolumeSlider, SfxVolumeSlider;
  engine::Ref<engine::ui::Label> MusicVolumePercentage, SfxVolumePercentage;
  FIELDS(Component, MusicVolumeSlider, SfxVolumeSlider, MusicVolumePercentage, SfxVolumePercentage)

  void OnMusicVolumeChange();
  void OnSfxVolumeChanged();
  METHODS(Component, OnMusicVolumeChange, OnSfxVolumeChanged)

  void OnEnable() override;
};

}  // namespace game
