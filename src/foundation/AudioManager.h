#pragma once

#include <deque>

#include "engine/audio/AudioSource.h"
#include "foundation/Events.h"
#include "foundation/Singleton.h"

namespace game {

class AudioManagerSFXSource;

// Plays the music, one track at a time, and up to 24 sounds. It stands on an object of its own. Most callers
// send a PlaySoundEvent or PlayMusicEvent, or use RequestPlaySound when the sound may not wait for the bus.
class AudioManager : public Singleton<AudioManager> {
 public:
  static constexpr int MaxAudioSources = 24;

  // --- Sounds ---
  // Dropped when all sources are busy, and during a pause.
  void PlaySound(const PlaySoundEvent& event);
  void RequestPlaySound(const PlaySoundEvent& event) { PlaySound(event); }
  // Counts from the next sound on.
  void SetSfxVolume(float volume) { m_SfxVolume = volume; }
  float GetSfxVolume() const { return m_SfxVolume; }

  // --- Music ---
  // No clip stops the music. One that plays already goes on; at volume 0 the track waits.
  void PlayMusic(engine::AudioClip* clip, bool loop);
  void StopMusic();
  bool IsMusicPlaying() const { return m_Music->IsPlaying(); }
  // At 0 the track stops. It starts anew when the volume comes back.
  void SetMusicVolume(float volume);
  float GetMusicVolume() const { return m_MusicVolume; }

  // Tracks that wait: PopMusic plays the one at the end of the list.
  void PauseMusic();
  void PopMusic();
  void PushMusic(engine::AudioClip* clip, bool loop) { m_MusicQueue.push_front({clip, loop}); }
  void QueueMusic(engine::AudioClip* clip, bool loop) { m_MusicQueue.push_back({clip, loop}); }
  void ClearMusicBackQueue() { m_MusicQueue.clear(); }

  // --- Both ---
  void Pause();
  void Resume();

  // For the sources.
  void ReturnEntry(AudioManagerSFXSource* entry);

  void OnCreate() override;
  void OnStart() final;
  void OnPause(bool isPaused) override { isPaused ? Pause() : Resume(); }

 protected:
  // At the end of the start.
  virtual void DoStart() {}

 private:
  struct MusicQueueEntry {
    engine::Ref<engine::AudioClip> Clip;
    bool Loop;
  };

  void OnPlayMusic(const PlayMusicEvent& event) { PlayMusic(event.Clip, event.Loop); }
  void OnSoundVolume(const SoundVolumeChangeEvent& event) { SetSfxVolume(event.SfxVolume); }
  void OnMusicVolume(const MusicVolumeChangeEvent& event) { SetMusicVolume(event.MusicVolume); }
  void OnHeadphones(const HeadphonesEvent& event);
  engine::Routine PlayMusicOneShot();

  std::deque<engine::Ref<AudioManagerSFXSource>> m_SfxSourcePool;
  std::deque<MusicQueueEntry> m_MusicQueue;
  engine::Ref<engine::AudioSource> m_Music;
  engine::RoutineHandle m_OneShot;
  float m_MusicVolume = 0.7f;
  float m_SfxVolume = 0.25f;
  bool m_IsPaused = false;
};

}  // namespace game
