#include "engine/audio/SoundReader.h"

extern "C" {
#include <libavutil/frame.h>
#include <libswresample/swresample.h>
}

namespace engine {

SoundReader::SoundReader(MediaFile file) : m_Stream(std::move(file), MediaStream::Kind::Sound) {}

SoundReader::~SoundReader() {
  swr_free(&m_Converter);
}

std::span<const StereoSample> SoundReader::Read() {
  while (AVFrame* frame = m_Stream.Next()) {
    if (!m_Converter) {
      AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
      swr_alloc_set_opts2(&m_Converter, &stereo, AV_SAMPLE_FMT_FLT, SamplesPerSecond, &frame->ch_layout,
                          static_cast<AVSampleFormat>(frame->format), frame->sample_rate, 0, nullptr);
      if (swr_init(m_Converter) < 0) return {};
    }
    m_Samples.resize(std::max(0, swr_get_out_samples(m_Converter, frame->nb_samples)));
    auto* to = reinterpret_cast<uint8_t*>(m_Samples.data());
    int count = swr_convert(m_Converter, &to, static_cast<int>(m_Samples.size()),
                            const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
    double early = (m_Start - m_Stream.TimeOf(*frame)) * SamplesPerSecond;
    int skipped = std::clamp(static_cast<int>(early), 0, std::max(0, count));
    if (count > skipped) return std::span(m_Samples).subspan(skipped, count - skipped);
  }
  return {};
}

void SoundReader::Seek(double seconds) {
  m_Stream.Seek(seconds);
  m_Start = seconds;
}

}  // namespace engine
