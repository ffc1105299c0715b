#pragma once

#include <deque>

#include "engine/audio/AudioSource.h"
#include "engine/audio/PlaySound.h"
#include "foundation/AudioWell.h"
#include "foundation/Events.h"
#include "foundation/Singleton.h"

namespace game {

class AudioManagerSFXSource;

// Plays the music, one track at a time, and up to 24 sounds. It stands on an object of its own. Most callers
// use engine::PlaySound, or send a PlayMusicEvent.
class AudioManager : public Singleton<AudioManager> {
 public:
  static constexpr int MaxAudioSources = 24;

  // --- Sounds ---
  // Dropped when all sources are busy, and during a pause. An event of the same kind waits for the bus.
  void PlaySound(const PlaySoundEvent& event);
  void RequestPlaySound(const PlaySoundEvent& event) { PlaySound(event); }
  // Counts from the next sound on.
  void SetSfxVolume(float volume) { m_SfxVolume = volume; }
  float GetSfxVolume() const { return m_SfxVolume; }

  // --- Music ---
  // No clip stops the music. One that plays already goes on; at volume 0 and during a pause the track waits.
  void PlayMusic(engine::AudioClip* clip, bool loop) { PlayMusic({clip, loop}); }
  void StopMusic();
  bool IsMusicPlaying() const { return m_Music->IsPlaying(); }
  // At 0 the track stops. It goes on when the volume comes back.
  void SetMusicVolume(float volume);
  float GetMusicVolume() const { return m_MusicVolume; }
  // The music of a battle has drums of its own, "battle-drums" beside "battle", which run along unheard. This
  // lets them in, or out again, within a second or two. Each track starts without them.
  void SetDrums(bool areHeard) { m_AreDrumsHeard = areHeard; }

  // Tracks that wait: PopMusic plays the one at the end of the list. Once a looping one plays, none waits any
  // longer.
  // The track that plays becomes the first of them. It goes on where it was, also when PlayMusic asks for it.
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
  void OnUpdate() override;
  void OnPause(bool isPaused) override { isPaused ? Pause() : Resume(); }

 protected:
  // At the end of the start.
  virtual void DoStart() {}

 private:
  struct MusicQueueEntry {
    engine::Ref<engine::AudioClip> Clip;
    bool Loop;
    double From = 0;  // where it was interrupted, in seconds
  };

  void PlayMusic(const MusicQueueEntry& entry);
  void OnPlayMusic(const PlayMusicEvent& event) { PlayMusic(event.Clip, event.Loop); }
  void OnSoundVolume(const SoundVolumeChangeEvent& event) { SetSfxVolume(event.SfxVolume); }
  void OnMusicVolume(const MusicVolumeChangeEvent& event) { SetMusicVolume(event.MusicVolume); }
  void OnHeadphones(const HeadphonesEvent& event);
  engine::Routine PlayMusicOneShot();
  void PlayRequest(const engine::SoundRequest& request);
  void MakeRoomFor(const AudioWell& well);
  bool MattersMost(const AudioWell& well);
  void StartDucking(const Ducking& ducking);
  void UpdateDucking();
  void UpdateDrums();

  std::deque<engine::Ref<AudioManagerSFXSource>> m_SfxSourcePool;
  std::vector<engine::Ref<AudioManagerSFXSource>> m_Playing;  // the oldest first
  struct {
    engine::Ref<AudioManagerSFXSource> Source;
    int Priority = 0;
    double Start = 0;
  } m_Notice;  // the last sound that had a priority
  struct RunningDucking {
    Ducking Depth;
    double Start;
    std::vector<engine::Ref<AudioManagerSFXSource>> Others;

    // From 0 to 1; none when it is over.
    std::optional<float> Share() const;
  };
  std::vector<RunningDucking> m_Duckings;

  std::deque<MusicQueueEntry> m_MusicQueue;
  engine::Ref<engine::AudioSource> m_Music, m_Drums;
  bool m_AreDrumsHeard = false;
  float m_DrumsShare = 0;  // of the music's volume
  engine::RoutineHandle m_OneShot;
  float m_MusicVolume = 0.7f;
  float m_SfxVolume = 0.25f;
  bool m_IsPaused = false;
};

}  // namespace game
