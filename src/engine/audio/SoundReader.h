#pragma once

#include <optional>

#include "engine/audio/MediaStream.h"

struct SwrContext;

namespace engine {

struct StereoSample {
  float Left = 0, Right = 0;
};

// A whole sound, decoded.
using SoundSamples = std::shared_ptr<const std::vector<StereoSample>>;

// Reads a sound in the form that the device plays.
class SoundReader {
 public:
  static constexpr int SamplesPerSecond = 48000;

  // From a file that it decodes little by little. Throws InputOutputError.
  explicit SoundReader(MediaFile file);
  explicit SoundReader(SoundSamples samples);
  ~SoundReader();

  // The samples that follow; empty at the end.
  std::span<const StereoSample> Read();
  void Seek(double seconds);

 private:
  SoundSamples m_Whole;
  std::span<const StereoSample> m_Rest;  // of the whole

  std::optional<MediaStream> m_Stream;
  SwrContext* m_Converter = nullptr;
  std::vector<StereoSample> m_Samples;  // the last ones read
  double m_Start = 0;                   // what lies before it is left out
};

}  // namespace engine
