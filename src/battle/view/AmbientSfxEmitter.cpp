/*
 * Plays one sound again and again: a countdown in game time runs out, the sound is played, and
 * Wait draws the next pause at random.
 */
#include "battle/view/AmbientSfxEmitter.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "foundation/RandomUtil.h"

namespace game {

REGISTER(AmbientSfxEmitter)

void AmbientSfxEmitter::OnLateUpdate() {
  m_TimeLeft -= engine::Clock::FrameTime();
  if (m_TimeLeft > 0) return;
  engine::PlaySound(Sound);
  Wait();
}

void AmbientSfxEmitter::Wait() {
  // One bound above 0 is enough for the set range to count; with both at 0 the pause is 5 to 10
  // seconds.
  bool isSet = MinTimeBetweenPlay > 0 || MaxTimeBetweenPlay > 0;
  m_TimeLeft = isSet ? RandomUtil::Next(MinTimeBetweenPlay, MaxTimeBetweenPlay) : RandomUtil::Next(5.f, 10.f);
}

}  // namespace game
