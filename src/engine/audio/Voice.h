#pragma once

#include <atomic>

#include "engine/audio/SoundReader.h"

namespace engine {

// A sound that the device plays for as long as this exists. All values can be changed meanwhile.
class Voice {
 public:
  explicit Voice(std::unique_ptr<SoundReader> sound);
  ~Voice();

  std::atomic<float> Volume = 1;
  std::atomic<float> Pitch = 1;
  std::atomic<float> Pan = 0;
  std::atomic<bool> Loop = false;
  // How long it still goes on, ever softer, when this ends before the sound does: without it one hears a
  // click.
  float FadeSeconds = 0.005f;

  // For the device, on its thread.
  bool HasBegun() const { return m_Gain.has_value(); }
  // Adds the samples that follow.
  void AddTo(std::span<StereoSample> mix);

 private:
  StereoSample FindGain() const;
  bool Step();

  std::unique_ptr<SoundReader> m_Sound;
  std::span<const StereoSample> m_Block;
  StereoSample m_Previous, m_Current;
  float m_Fraction = 1;                // of the way from the previous sample to the current one
  std::optional<StereoSample> m_Gain;  // at the end of the last mix
  bool m_IsOver = false;
};

}  // namespace engine
