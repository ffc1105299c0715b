/*
 * Pans and softens a sound by how far its target is to the side of the listener. Init stores the
 * references and the starting volume, applies them once and starts a routine that calls
 * UpdateAudio every 0.2 seconds of real time. UpdateAudio works from the last known position of
 * the target, so a sound that outlives it keeps its place.
 */
#include "foundation/PanAndAttenuateAudio.h"

#include "engine/audio/AudioSource.h"
#include "engine/scene/World.h"
#include "foundation/AudioWell.h"

namespace game {

void PanAndAttenuateAudio::Init(AudioWell* well, engine::SceneObject* target, engine::SceneObject* listener) {
  m_Source = Find<engine::AudioSource>();
  m_Listener = listener ? listener : engine::World::FindTagged("ParallaxCamera");
  m_Target = target;
  m_Well = well;
  if (!well || !target || !m_Listener.Reach()) return SetEnabled(false);
  m_EndsWithTarget = well->LifeMode != AudioWell::SfxLifeMode::PersistentSingleShot;
  m_InitVolume = m_Source->Volume;
  UpdateAudio();  // at once: this may be the last frame of the target
  // A second Init must not leave two routines running.
  StopRoutine(m_Refresh);
  m_Refresh = StartRoutine(RefreshAudio());
}

void PanAndAttenuateAudio::OnDisable() {
  StopRoutine(m_Refresh);
}

engine::Routine PanAndAttenuateAudio::RefreshAudio() {
  co_await engine::NextFrame();
  while (true) {
    UpdateAudio();
    co_await engine::RealSeconds(0.2f);
  }
}

void PanAndAttenuateAudio::UpdateAudio() {
  if (m_Target.Reach()) {
    m_LastTargetPosition = m_Target->Position();
  } else if (m_EndsWithTarget) {
    m_Source->Stop();
    return SetEnabled(false);
  }
  if (!m_Listener.Reach() || !m_Well.Reach()) return;
  const AudioWell& well = *m_Well;
  float aside = m_LastTargetPosition.x - m_Listener->Position().x;
  if (well.PanScalar != 0) {
    // A PanMin of 0.3 keeps the pan within -0.7 and 0.7. Above 1 the limit is 0, as clamp needs
    // its bounds in order.
    float limit = std::max(0.f, 1 - well.PanMin);
    m_Source->Pan = std::clamp(aside * well.PanScalar, -limit, limit);
  }
  // A soft sound is not raised to the least volume.
  if (m_InitVolume <= well.MinVolume) return;
  // With a start of 5 and a width of 10, a target 10 to the side is 5 too far: halfway to the
  // least volume. A width of 0 never reaches the division.
  float tooFar = std::abs(aside) - well.FallOffStartAt;
  if (tooFar <= 0)
    m_Source->Volume = m_InitVolume;
  else if (tooFar > well.FallOffWidth)
    m_Source->Volume = well.MinVolume;
  else
    m_Source->Volume = std::lerp(m_InitVolume, well.MinVolume, tooFar / well.FallOffWidth);
}

}  // namespace game
