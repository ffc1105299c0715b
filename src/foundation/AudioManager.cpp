#include "foundation/AudioManager.h"

#include "data/ConfigConstants.h"
#include "engine/audio/SoundDevice.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/io/Preferences.h"
#include "engine/io/Resources.h"
#include "foundation/AudioManagerSFXSource.h"
#include "foundation/AudioWell.h"
#include "foundation/EventManager.h"

namespace game {

using engine::AudioClip;
using engine::Preferences;
using engine::SceneObject;

namespace {

constexpr float MusicFadeSeconds = 0.3f;
constexpr float DrumsComeSeconds = 1, DrumsGoSeconds = 2;
constexpr float StepBackSeconds = 0.03f, ComeBackSeconds = 0.5f;

}  // namespace

void AudioManager::OnCreate() {
  AudioManager* earlier = Instance();
  if (earlier != this) engine::DestroyNow(earlier->Host());
  Singleton::OnCreate();
  if (!Host()->Parent()) engine::World::KeepAcrossScenes(Host());

  m_Music = SceneObject::Create("AudioSource (Music)", Host())->Add<engine::AudioSource>();
  m_Drums = SceneObject::Create("AudioSource (Drums)", Host())->Add<engine::AudioSource>();
  m_Music->FadeSeconds = m_Drums->FadeSeconds = MusicFadeSeconds;
  for (int number = 1; number <= MaxAudioSources; ++number) {
    auto* object = SceneObject::Create("AudioSource " + std::to_string(number), Host());
    auto* source = object->Add<AudioManagerSFXSource>();
    source->Manager = this;
    m_SfxSourcePool.push_back(source);
  }
}

void AudioManager::OnStart() {
  engine::SetSoundPlayer(engine::Bind<&AudioManager::PlayRequest>(this));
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

void AudioManager::OnUpdate() {
  UpdateDucking();
  UpdateDrums();
}

// --- Sounds ---

void AudioManager::PlayRequest(const engine::SoundRequest& request) {
  auto* object = engine::Resources::Find<SceneObject>("AudioWells/" + request.Sound);
  AudioWell* well = object ? object->Find<AudioWell>() : nullptr;
  if (!well) return engine::Console::Mistake("there is no moment and no audio well '" + request.Sound + "'");
  PlaySound({.Well = well, .Target = request.Source, .Volume = engine::FromDecibels(request.Decibels)});
}

void AudioManager::PlaySound(const PlaySoundEvent& event) {
  // Reach, since the well of a click may belong to the dialog that the click has closed.
  AudioWell* well = event.Well.Reach();
  if (m_IsPaused || (!event.Clip && !well)) return;
  // Priorities count only for sounds without a place in the world.
  const int priority = well && !event.Target.Reach() ? well->Priority : 0;
  if (priority > 0 && !MattersMost(*well)) return;
  if (!event.Clip) MakeRoomFor(*well);
  if (m_SfxSourcePool.empty()) return;
  if (!event.Clip) StartDucking(well->Ducking);
  AudioManagerSFXSource* source = m_SfxSourcePool.front();
  m_SfxSourcePool.pop_front();
  m_Playing.push_back(source);
  if (priority > 0) m_Notice = {source, priority, engine::Clock::RealTime()};
  float volume = event.Volume * m_SfxVolume;
  if (event.Clip)
    source->PlayAudio(event.Clip, volume);
  else
    source->PlayAudio(well, event.Target.Reach(), event.Listener.Reach(), volume);
}

void AudioManager::ReturnEntry(AudioManagerSFXSource* entry) {
  std::erase(m_Playing, entry);
  if (m_Notice.Source == entry) m_Notice.Source = nullptr;
  for (RunningDucking& ducking : m_Duckings) std::erase(ducking.Others, entry);
  m_SfxSourcePool.push_back(entry);
}

// Of sounds that begin within 0.15 s, as those of a tap, its window and a tip, only the one that matters most
// is heard.
bool AudioManager::MattersMost(const AudioWell& well) {
  constexpr double together = 0.15;  // a finger rests as long on a button
  if (!m_Notice.Source || engine::Clock::RealTime() - m_Notice.Start >= together) return true;
  if (well.Priority < m_Notice.Priority) return false;
  m_Notice.Source->Stop();
  return true;
}

void AudioManager::MakeRoomFor(const AudioWell& well) {
  if (well.MaxConcurrent <= 0) return;
  auto isOfItsKind = [&](AudioManagerSFXSource* source) { return source->Group() == well.GroupName(); };
  for (auto count = std::ranges::count_if(m_Playing, isOfItsKind); count >= well.MaxConcurrent; --count)
    (*std::ranges::find_if(m_Playing, isOfItsKind))->Stop();
}

// --- What steps back for others ---

void AudioManager::StartDucking(const Ducking& ducking) {
  if (ducking.Seconds > 0) m_Duckings.push_back({ducking, engine::Clock::RealTime(), m_Playing});
}

std::optional<float> AudioManager::RunningDucking::Share() const {
  auto seconds = static_cast<float>(engine::Clock::RealTime() - Start) - Depth.Delay;
  if (seconds < Depth.Seconds) return std::clamp(seconds / StepBackSeconds, 0.f, 1.f);
  float back = (seconds - Depth.Seconds) / ComeBackSeconds;
  return back < 1 ? std::optional(1 - back) : std::nullopt;
}

void AudioManager::UpdateDucking() {
  if (m_Duckings.empty()) return;
  float music = 0;
  std::map<AudioManagerSFXSource*, float> others;
  for (const RunningDucking& ducking : m_Duckings) {
    float share = ducking.Share().value_or(0);
    music = std::max(music, ducking.Depth.Music * share);
    for (AudioManagerSFXSource* source : ducking.Others)
      others[source] = std::max(others[source], ducking.Depth.Others * share);
  }
  for (AudioManagerSFXSource* source : m_Playing) source->SetDimming(engine::FromDecibels(-others[source]));
  m_Music->Dimming = m_Drums->Dimming = engine::FromDecibels(-music);
  std::erase_if(m_Duckings, [](const RunningDucking& ducking) { return !ducking.Share(); });
}

// --- Music ---

void AudioManager::PlayMusic(const MusicQueueEntry& entry) {
  AudioClip* clip = entry.Clip;
  if (!clip) return StopMusic();
  const bool isSilent = m_IsPaused || m_MusicVolume <= 0;
  double from = entry.From;
  for (const MusicQueueEntry& waiting : m_MusicQueue)
    if (entry.Loop && waiting.Clip == clip) from = std::max(from, waiting.From);
  // Tracks that wait for the end of another one are dropped, as they would otherwise begin after the next
  // pause.
  if (entry.Loop || isSilent) ClearMusicBackQueue();
  if (isSilent) return m_MusicQueue.push_front({clip, entry.Loop, from});
  if (m_Music->Clip && m_Music->Clip->Name() == clip->Name()) return;
  StopMusic();
  m_Music->Clip = clip;
  m_Music->Loop = entry.Loop;
  m_Music->Volume = m_MusicVolume;
  m_Drums->Clip = engine::Resources::Find<AudioClip>("Music/" + clip->Name() + "-drums");
  m_Drums->Loop = entry.Loop;
  m_Drums->Volume = 0;
  {
    engine::SoundDevice::Together together;
    m_Music->Play(from);
    m_Drums->Play(from);
  }
  if (!entry.Loop) m_OneShot = StartRoutine(PlayMusicOneShot());
}

engine::Routine AudioManager::PlayMusicOneShot() {
  co_await engine::Seconds(static_cast<float>(m_Music->Clip->Length() - m_Music->Position()));
  PopMusic();
}

void AudioManager::StopMusic() {
  StopRoutine(m_OneShot);
  m_Music->Stop();
  m_Music->Clip = nullptr;
  m_Drums->Stop();
  m_Drums->Clip = nullptr;
  m_AreDrumsHeard = false;
  m_DrumsShare = 0;
}

void AudioManager::UpdateDrums() {
  float seconds = engine::Clock::RealFrameTime();
  float change = m_AreDrumsHeard ? seconds / DrumsComeSeconds : -seconds / DrumsGoSeconds;
  m_DrumsShare = std::clamp(m_DrumsShare + change, 0.f, 1.f);
  m_Drums->Volume = m_MusicVolume * m_DrumsShare;
}

void AudioManager::PauseMusic() {
  if (!m_Music->Clip) return;
  m_MusicQueue.push_front({m_Music->Clip, m_Music->Loop, m_Music->Position()});
  StopMusic();
}

void AudioManager::PopMusic() {
  if (m_MusicQueue.empty()) return;
  MusicQueueEntry entry = m_MusicQueue.back();
  m_MusicQueue.pop_back();
  PlayMusic(entry);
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
