#include "foundation/AudioManager.h"

#include "data/ConfigConstants.h"
#include "engine/io/Preferences.h"
#include "foundation/AudioManagerSFXSource.h"
#include "foundation/AudioWell.h"
#include "foundation/EventManager.h"

namespace game {

using engine::AudioClip;
using engine::Preferences;
using engine::SceneObject;

void AudioManager::OnCreate() {
  AudioManager* earlier = Instance();
  if (earlier != this) engine::DestroyNow(earlier->Host());
  Singleton::OnCreate();
  if (!Host()->Parent()) engine::World::KeepAcrossScenes(Host());

  m_Music = SceneObject::Create("AudioSource (Music)", Host())->Add<engine::AudioSource>();
  for (int number = 1; number <= MaxAudioSources; ++number) {
    auto* object = SceneObject::Create("AudioSource " + std::to_string(number), Host());
    auto* source = object->Add<AudioManagerSFXSource>();
    source->Manager = this;
    m_SfxSourcePool.push_back(source);
  }
}

void AudioManager::OnStart() {
  EventManager::AddListener<&AudioManager::PlaySound>(this);
  EventManager::AddListener<&AudioManager::OnPlayMusic>(this);
  EventManager::AddListener<&AudioManager::OnHeadphones>(this);
  EventManager::AddListener<&AudioManager::OnSoundVolume>(this);
  EventManager::AddListener<&AudioManager::OnMusicVolume>(this);
  if (Preferences::Has(ConfigConstants::PlayerSettingsSoundVolume))
    SetSfxVolume(Preferences::Float(ConfigConstants::PlayerSettingsSoundVolume));
  if (Preferences::Has(ConfigConstants::PlayerSettingsMusicVolume))
    SetMusicVolume(Preferences::Float(ConfigConstants::PlayerSettingsMusicVolume));
  DoStart();
}

void AudioManager::PlaySound(const PlaySoundEvent& event) {
  // The sound of a click may come from the dialog that it closed.
  AudioWell* well = event.Well.Reach();
  if (m_IsPaused || (!event.Clip && !well) || m_SfxSourcePool.empty()) return;
  AudioManagerSFXSource* source = m_SfxSourcePool.front();
  m_SfxSourcePool.pop_front();
  float volume = event.Volume * m_SfxVolume;
  if (event.Clip)
    source->PlayAudio(event.Clip, volume);
  else
    source->PlayAudio(well, event.Target.Reach(), event.Listener.Reach(), volume);
}

void AudioManager::ReturnEntry(AudioManagerSFXSource* entry) {
  m_SfxSourcePool.push_back(entry);
}

void AudioManager::PlayMusic(AudioClip* clip, bool loop) {
  if (m_IsPaused) return;
  if (!clip) return StopMusic();
  if (m_MusicVolume <= 0) {
    ClearMusicBackQueue();
    return PushMusic(clip, loop);
  }
  if (m_Music->Clip && m_Music->Clip->Name() == clip->Name()) return;
  StopMusic();
  m_Music->Clip = clip;
  m_Music->Loop = loop;
  m_Music->Volume = m_MusicVolume;
  m_Music->Play();
  if (!loop) m_OneShot = StartRoutine(PlayMusicOneShot());
}

engine::Routine AudioManager::PlayMusicOneShot() {
  co_await engine::Seconds(m_Music->Clip->Length());
  PopMusic();
}

void AudioManager::StopMusic() {
  StopRoutine(m_OneShot);
  m_Music->Stop();
  m_Music->Clip = nullptr;
}

void AudioManager::PauseMusic() {
  if (!m_Music->Clip) return;
  PushMusic(m_Music->Clip, m_Music->Loop);
  StopMusic();
}

void AudioManager::PopMusic() {
  if (m_MusicQueue.empty()) return;
  MusicQueueEntry entry = m_MusicQueue.back();
  m_MusicQueue.pop_back();
  PlayMusic(entry.Clip, entry.Loop);
}

void AudioManager::SetMusicVolume(float volume) {
  float before = std::exchange(m_MusicVolume, volume);
  if (volume <= 0 && before > 0) return PauseMusic();
  m_Music->Volume = volume;
  if (before <= 0) PopMusic();
}

void AudioManager::OnHeadphones(const HeadphonesEvent& event) {
  if (event.Connected) return;
  SetSfxVolume(0);
  SetMusicVolume(0);
}

void AudioManager::Pause() {
  m_IsPaused = true;
  PauseMusic();
}

void AudioManager::Resume() {
  m_IsPaused = false;
  PopMusic();
}

}  // namespace game
