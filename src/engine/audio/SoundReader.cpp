/*
 * Delivers a sound as stereo floats at 48000 samples a second, either from a media stream, whose
 * frames pass through libswresample, or from 16-bit values already in memory. Read answers a view
 * of m_Samples, which the next Read overwrites, so a block has to be used up before the next is
 * asked for. An empty block means that nothing follows.
 */
#include "engine/audio/SoundReader.h"

extern "C" {
#include <libavutil/frame.h>
#include <libswresample/swresample.h>
}

namespace engine {

SoundReader::SoundReader(MediaFile file)
    : m_Stream(std::in_place, std::move(file), MediaStream::Kind::Sound) {}

SoundReader::SoundReader(std::shared_ptr<const DecodedSound> sound) : m_Decoded(std::move(sound)) {}

SoundReader::~SoundReader() {
  swr_free(&m_Converter);
}

std::span<const StereoSample> SoundReader::Read() {
  if (m_Decoded) return ReadDecoded();
  while (AVFrame* frame = m_Stream->Next()) {
    if (!m_Converter && !StartConverter(*frame)) return {};
    // This is an upper bound; the view is cut to the count that the conversion really gives.
    m_Samples.resize(std::max(0, swr_get_out_samples(m_Converter, frame->nb_samples)));
    auto* to = reinterpret_cast<uint8_t*>(m_Samples.data());
    int count = swr_convert(m_Converter, &to, static_cast<int>(m_Samples.size()),
                            const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
    if (count <= 0) continue;
    // After a seek the stream may resume before the wanted time. A frame at 1.99 s for a start at
    // 2 s has about 480 samples too many in front; one that lies wholly before the start is passed
    // over.
    double early = m_Start > 0 ? (m_Start - m_Stream->TimeOf(*frame)) * SamplesPerSecond : 0;
    int skipped = static_cast<int>(std::clamp<double>(early, 0, count));
    if (count > skipped) return std::span(m_Samples).subspan(skipped, count - skipped);
  }
  return {};
}

bool SoundReader::StartConverter(AVFrame& frame) {
  AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
  swr_alloc_set_opts2(&m_Converter, &stereo, AV_SAMPLE_FMT_FLT, SamplesPerSecond, &frame.ch_layout,
                      static_cast<AVSampleFormat>(frame.format), frame.sample_rate, 0, nullptr);
  // One channel is heard at full volume on both sides; by itself the converter takes 3 dB off.
  constexpr double both[] = {1, 1};
  if (frame.ch_layout.nb_channels == 1) swr_set_matrix(m_Converter, both, 1);
  return swr_init(m_Converter) >= 0;
}

std::span<const StereoSample> SoundReader::ReadDecoded() {
  constexpr size_t AtOnce = 512;
  const std::vector<int16_t>& values = m_Decoded->Values;
  size_t step = m_Decoded->IsStereo ? 2 : 1;
  // At the end this gives no samples, hence the empty block.
  m_Samples.resize(std::min(AtOnce, (values.size() - m_Next) / step));
  for (StereoSample& sample : m_Samples) {
    // With one channel the step is 1, so both sides take the same value.
    sample = {static_cast<float>(values[m_Next]) / 32767.f,
              static_cast<float>(values[m_Next + step - 1]) / 32767.f};
    m_Next += step;
  }
  return m_Samples;
}

void SoundReader::Seek(double seconds) {
  if (m_Decoded) {
    size_t step = m_Decoded->IsStereo ? 2 : 1;
    // Rounding comes before the step, so that reading resumes at a left value: 1.5 s of stereo is
    // index 144000. Past the end, the next Read is empty.
    m_Next = std::min(static_cast<size_t>(seconds * SamplesPerSecond) * step, m_Decoded->Values.size());
    return;
  }
  m_Stream->Seek(seconds);
  m_Start = seconds;
}

}  // namespace engine
