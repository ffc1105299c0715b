#pragma once

#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

namespace engine {

class Voice;

// The volume of a sound that is so many decibels louder, or softer, than recorded.
inline float FromDecibels(float decibels) {
  return std::pow(10.f, decibels / 20);
}

// Plays one sound at a time, in real time. Without a sound device it does so silently.
class AudioSource : public Component {
 public:
  // All but the clip can be changed while it plays.
  Ref<AudioClip> Clip;
  float Volume = 1;
  float Pitch = 1;  // speed and height; 2 is an octave up
  float Pan = 0;    // from -1, left, to 1, right
  bool Loop = false;
  // On top of the volume, while something else matters more.
  float Dimming = 1;
  // How long the sound still fades when it is stopped or replaced.
  float FadeSeconds = 0.005f;
  FIELDS(Component, Clip, Volume, Pitch, Pan, Loop, Dimming, FadeSeconds)

  AudioSource();

  // From the start of the clip, or so many seconds later.
  void Play(double from = 0);
  void Stop();
  bool IsPlaying() const { return m_IsPlaying; }
  // In the clip, in seconds.
  double Position() const { return m_Position; }

  void OnLateUpdate() override;
  void OnDisable() override { Stop(); }

 private:
  ~AudioSource() override;
  void UpdateVoice();

  bool m_IsPlaying = false;
  float m_Length = 0;
  double m_Position = 0;
  double m_LastUpdate = 0;
  std::unique_ptr<Voice> m_Voice;
};

}  // namespace engine
