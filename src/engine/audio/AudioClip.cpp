#include "engine/audio/AudioClip.h"

#include "engine/io/Asset.h"

namespace engine {

namespace {

Object* Load(std::span<const uint8_t> file, const std::string& path) {
  return new AudioClip(file, path);
}

const AssetLoader loaders[] = {{typeid(AudioClip), ".ogg", &Load},
                               {typeid(AudioClip), ".mp3", &Load},
                               {typeid(AudioClip), ".wav", &Load}};

constexpr float LongestDecoded = 3;  // seconds, of 0.1 MB each, or 0.2 in stereo

int16_t Shortened(float value) {
  return static_cast<int16_t>(std::lround(std::clamp(value, -1.f, 1.f) * 32767));
}

std::shared_ptr<const DecodedSound> Decode(const MediaFile& file) {
  SoundReader reader(file);
  std::vector<StereoSample> samples;
  for (auto block = reader.Read(); !block.empty(); block = reader.Read())
    samples.insert(samples.end(), block.begin(), block.end());

  auto sound = std::make_shared<DecodedSound>();
  sound->IsStereo =
      std::ranges::any_of(samples, [](const StereoSample& sample) { return sample.Left != sample.Right; });
  sound->Values.reserve(samples.size() * (sound->IsStereo ? 2 : 1));
  for (const StereoSample& sample : samples) {
    sound->Values.push_back(Shortened(sample.Left));
    if (sound->IsStereo) sound->Values.push_back(Shortened(sample.Right));
  }
  return sound;
}

}  // namespace

AudioClip::AudioClip(std::span<const uint8_t> file, std::string name)
    : m_File(std::make_shared<std::vector<uint8_t>>(file.begin(), file.end())),
      m_Length(static_cast<float>(MediaStream(m_File, MediaStream::Kind::Sound).Length())) {
  SetName(std::move(name));
  if (m_Length > LongestDecoded) return;
  m_Decoded = Decode(m_File);
  m_File = nullptr;
  // The file tells it only roughly.
  size_t count = m_Decoded->Values.size() / (m_Decoded->IsStereo ? 2 : 1);
  m_Length = static_cast<float>(count) / SoundReader::SamplesPerSecond;
}

std::unique_ptr<SoundReader> AudioClip::Open() {
  return m_Decoded ? std::make_unique<SoundReader>(m_Decoded) : std::make_unique<SoundReader>(m_File);
}

}  // namespace engine
