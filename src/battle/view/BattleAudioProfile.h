#pragma once

#include "engine/scene/Component.h"

namespace engine {
class AudioClip;
}

namespace game {

struct AbstractBattlePrototype;

// What is played to a battle, as its row names it: BattleAudio/NAME.template. Of several pieces, any.
class BattleAudioProfile final : public engine::Component {
 public:
  using Clips = std::vector<engine::Ref<engine::AudioClip>>;
  Clips PossibleMusicClips;
  Clips WinStingerClips, LoseStingerClips;  // when it is over
  FIELDS(Component, PossibleMusicClips, WinStingerClips, LoseStingerClips)

  static const BattleAudioProfile& Of(const AbstractBattlePrototype& battle);

  void StartMusic() const;
  void PlayStinger(bool isWon) const;
};

}  // namespace game
