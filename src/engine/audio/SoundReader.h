#pragma once

#include "engine/audio/MediaStream.h"

struct SwrContext;

namespace engine {

struct StereoSample {
  float Left = 0, Right = 0;
};

// Reads the sound of a file in the form that the device plays.
class SoundReader {
 public:
  static constexpr int SamplesPerSecond = 48000;

  // Throws InputOutputError.
  explicit SoundReader(MediaFile file);
  ~SoundReader();

  double Length() const { return m_Stream.Length(); }
  // The samples that follow; empty at the end.
  std::span<const StereoSample> Read();
  void Seek(double seconds);

 private:
  MediaStream m_Stream;
  SwrContext* m_Converter = nullptr;
  std::vector<StereoSample> m_Samples;
  double m_Start = 0;  // what lies before it is left out
};

}  // namespace engine
