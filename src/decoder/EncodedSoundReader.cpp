/*
 * Gives out a sound stream as blocks of stereo float samples at the engine's rate. Read decodes a
 * frame, converts it and cuts off what lies before the last Seek; the converter is set up from the
 * first frame, as only that tells the source's format.
 */
#include "decoder/EncodedSoundReader.h"

extern "C" {
#include <libavutil/frame.h>
#include <libswresample/swresample.h>
}

namespace engine {

EncodedSoundReader::EncodedSoundReader(MediaFile file)
    : m_Stream(std::move(file), MediaStream::Kind::Sound) {}

EncodedSoundReader::~EncodedSoundReader() {
  swr_free(&m_Converter);
}

// An empty span means the end to callers, so a frame that yields nothing is passed over instead of
// returned.
std::span<const StereoSample> EncodedSoundReader::Read() {
  while (AVFrame* frame = m_Stream.Next()) {
    if (!m_Converter && !StartConverter(*frame)) return {};
    // This is an upper bound; the count from swr_convert says how many samples are real.
    m_Samples.resize(std::max(0, swr_get_out_samples(m_Converter, frame->nb_samples)));
    auto* to = reinterpret_cast<uint8_t*>(m_Samples.data());
    int count = swr_convert(m_Converter, &to, static_cast<int>(m_Samples.size()),
                            const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
    if (count <= 0) continue;
    // A seek may land early: with m_Start at 2 and a frame at 1.99, the first hundredth of a
    // second is dropped.
    double early = m_Start > 0 ? (m_Start - m_Stream.TimeOf(*frame)) * SamplesPerSecond : 0;
    int skipped = static_cast<int>(std::clamp<double>(early, 0, count));
    if (count > skipped) return std::span(m_Samples).subspan(skipped, count - skipped);
  }
  return {};
}

bool EncodedSoundReader::StartConverter(AVFrame& frame) {
  AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
  swr_alloc_set_opts2(&m_Converter, &stereo, AV_SAMPLE_FMT_FLT, SamplesPerSecond, &frame.ch_layout,
                      static_cast<AVSampleFormat>(frame.format), frame.sample_rate, 0, nullptr);
  // One channel is heard at full volume on both sides; by itself the converter takes 3 dB off.
  constexpr double both[] = {1, 1};
  if (frame.ch_layout.nb_channels == 1) swr_set_matrix(m_Converter, both, 1);
  return swr_init(m_Converter) >= 0;
}

void EncodedSoundReader::Seek(double seconds) {
  m_Stream.Seek(seconds);
  m_Start = seconds;
}

}  // namespace engine
