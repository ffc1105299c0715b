/*
 * Finds the template with a battle's pieces under BattleAudio and queues a random one from its
 * lists as a PlayMusicEvent, so the playing itself is left to whoever listens for that.
 */
#include "battle/view/BattleAudioProfile.h"

#include "battle/sim/AbstractBattlePrototype.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/io/Resources.h"
#include "engine/scene/SceneObject.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/RandomUtil.h"

namespace game {

const BattleAudioProfile& BattleAudioProfile::Of(const AbstractBattlePrototype& battle) {
  auto* named = engine::Resources::Find<engine::SceneObject>("BattleAudio/" + battle.AudioProfile);
  // A battle whose profile has no template gets the common one, so that one must exist.
  if (!named) named = engine::Resources::Find<engine::SceneObject>("BattleAudio/battle");
  return *named->Get<BattleAudioProfile>();
}

void BattleAudioProfile::StartMusic() const {
  EventManager::QueueEvent(PlayMusicEvent{RandomUtil::RandomValue(PossibleMusicClips), true});
}

void BattleAudioProfile::PlayStinger(bool isWon) const {
  const Clips& clips = isWon ? WinStingerClips : LoseStingerClips;
  // A profile without stingers for this outcome queues nothing.
  if (!clips.empty()) EventManager::QueueEvent(PlayMusicEvent{RandomUtil::RandomValue(clips), false});
}

REGISTER(BattleAudioProfile)

}  // namespace game
