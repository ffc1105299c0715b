#include "engine/audio/SoundReader.h"

extern "C" {
#include <libavutil/frame.h>
#include <libswresample/swresample.h>
}

namespace engine {

SoundReader::SoundReader(MediaFile file)
    : m_Stream(std::in_place, std::move(file), MediaStream::Kind::Sound) {}

SoundReader::SoundReader(SoundSamples samples) : m_Whole(std::move(samples)), m_Rest(*m_Whole) {}

SoundReader::~SoundReader() {
  swr_free(&m_Converter);
}

std::span<const StereoSample> SoundReader::Read() {
  if (m_Whole) return std::exchange(m_Rest, {});
  while (AVFrame* frame = m_Stream->Next()) {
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
    if (count <= 0) continue;
    double early = m_Start > 0 ? (m_Start - m_Stream->TimeOf(*frame)) * SamplesPerSecond : 0;
    int skipped = static_cast<int>(std::clamp<double>(early, 0, count));
    if (count > skipped) return std::span(m_Samples).subspan(skipped, count - skipped);
  }
  return {};
}

void SoundReader::Seek(double seconds) {
  if (m_Whole) {
    auto skipped = static_cast<size_t>(seconds * SamplesPerSecond);
    m_Rest = std::span(*m_Whole).subspan(std::min(skipped, m_Whole->size()));
    return;
  }
  m_Stream->Seek(seconds);
  m_Start = seconds;
}

}  // namespace engine
