#pragma once

#include "decoder/MediaStream.h"
#include "engine/audio/SoundReader.h"

struct SwrContext;

namespace engine {

class EncodedSoundReader final : public SoundReader {
 public:
  explicit EncodedSoundReader(MediaFile file);
  ~EncodedSoundReader() override;

  double Length() const override { return m_Stream.Length(); }
  std::span<const StereoSample> Read() override;
  void Seek(double seconds) override;

 private:
  bool StartConverter(AVFrame& frame);

  MediaStream m_Stream;
  SwrContext* m_Converter = nullptr;
  std::vector<StereoSample> m_Samples;  // the last ones read
  double m_Start = 0;                   // what lies before it is left out
};

}  // namespace engine
