#pragma once

#include <span>

namespace engine {

struct StereoSample {
  float Left = 0, Right = 0;
};

// Reads a sound in the form that the device plays.
class SoundReader {
 public:
  static constexpr int SamplesPerSecond = 48000;

  virtual ~SoundReader() = default;

  // Of the whole sound, in seconds.
  virtual double Length() const = 0;
  // The samples that follow; empty at the end.
  virtual std::span<const StereoSample> Read() = 0;
  virtual void Seek(double seconds) = 0;
};

}  // namespace engine
