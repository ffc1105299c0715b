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

  // On the device's thread: adds the samples that follow.
  void AddTo(std::span<StereoSample> mix);

 private:
  bool Step();

  std::unique_ptr<SoundReader> m_Sound;
  std::span<const StereoSample> m_Block;
  StereoSample m_Previous, m_Current;
  float m_Fraction = 1;  // of the way from the previous sample to the current one
  bool m_IsOver = false;
};

}  // namespace engine
