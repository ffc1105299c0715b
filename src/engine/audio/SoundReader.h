#pragma once

#include <optional>

#include "engine/audio/MediaStream.h"

struct SwrContext;

namespace engine {

struct StereoSample {
  float Left = 0, Right = 0;
};

// A whole sound, decoded. Hundreds of them stay in memory, so they are kept small.
struct DecodedSound {
  bool IsStereo = false;
  std::vector<int16_t> Values;  // left and right in turn, when it is stereo
};

// Reads a sound in the form that the device plays.
class SoundReader {
 public:
  static constexpr int SamplesPerSecond = 48000;

  // From a file that it decodes little by little. Throws InputOutputError.
  explicit SoundReader(MediaFile file);
  explicit SoundReader(std::shared_ptr<const DecodedSound> sound);
  ~SoundReader();

  // The samples that follow; empty at the end.
  std::span<const StereoSample> Read();
  void Seek(double seconds);

 private:
  std::span<const StereoSample> ReadDecoded();
  bool StartConverter(AVFrame& frame);

  std::shared_ptr<const DecodedSound> m_Decoded;
  size_t m_Next = 0;  // of its values

  std::optional<MediaStream> m_Stream;
  SwrContext* m_Converter = nullptr;
  std::vector<StereoSample> m_Samples;  // the last ones read
  double m_Start = 0;                   // what lies before it is left out
};

}  // namespace engine
