#include "foundation/AudioManagerSFXSource.h"

#include "foundation/AudioManager.h"
#include "foundation/AudioWell.h"
#include "foundation/RandomUtil.h"

namespace game {

using engine::Ref;
using engine::Routine;
using engine::SceneObject;

void AudioManagerSFXSource::OnCreate() {
  m_Source = Host()->GetOrAdd<engine::AudioSource>();
  m_Control = Host()->GetOrAdd<PanAndAttenuateAudio>();
  m_Control->SetEnabled(false);
}

void AudioManagerSFXSource::PlayAudio(engine::AudioClip* clip, float volume) {
  if (!clip) return GiveBack();
  ResetSource(clip, volume);
  StartRoutine(PlayClip());
}

void AudioManagerSFXSource::PlayAudio(AudioWell* well, SceneObject* target, SceneObject* listener,
                                      float volume) {
  const AudioWellEntry* entry = well->PickEntry();
  if (!entry || !entry->Clip) return GiveBack();
  float louder = RandomUtil::Next(-well->VolumeVariation, well->VolumeVariation);
  ResetSource(entry->Clip, entry->VolumeScalar * volume * engine::FromDecibels(louder));
  m_Group = well->GroupName();
  float variation = well->PitchVariation;
  if (!engine::Approximately(variation, 0)) m_Source->Pitch = RandomUtil::Next(1 - variation, 1 + variation);
  m_Source->Loop = well->LifeMode == AudioWell::SfxLifeMode::TrackingLooped;
  StartRoutine(PlayWell(well, target, listener));
}

void AudioManagerSFXSource::ResetSource(engine::AudioClip* clip, float volume) {
  m_Source->Clip = clip;
  m_Source->Volume = volume;
  m_Source->Pitch = 1;
  m_Source->Pan = 0;
  m_Source->Loop = false;
  m_Source->Dimming = 1;
  m_Group.clear();
}

Routine AudioManagerSFXSource::PlayClip() {
  m_Source->Play();
  co_await engine::RealSeconds(m_Source->Clip->Length());
  GiveBack();
}

Routine AudioManagerSFXSource::PlayWell(Ref<AudioWell> well, Ref<SceneObject> target,
                                        Ref<SceneObject> listener) {
  m_Control->SetEnabled(target.Reach());
  if (target.Reach()) m_Control->Init(well.Reach(), target.Reach(), listener.Reach());
  m_Source->Play();
  if (m_Source->Loop)
    while (target && target->IsActiveSelf()) co_await engine::NextFrame();
  else
    co_await engine::RealSeconds(m_Source->Clip->Length());
  GiveBack();
}

void AudioManagerSFXSource::Stop() {
  StopAllRoutines();
  GiveBack();
}

void AudioManagerSFXSource::GiveBack() {
  m_Source->Stop();
  m_Source->Clip = nullptr;
  m_Control->SetEnabled(false);
  Manager->ReturnEntry(this);
}

}  // namespace game
