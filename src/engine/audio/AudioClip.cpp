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

constexpr float LongestDecoded = 3;  // seconds, of 0.4 MB each

SoundSamples Decode(const MediaFile& file) {
  SoundReader reader(file);
  auto samples = std::make_shared<std::vector<StereoSample>>();
  for (auto block = reader.Read(); !block.empty(); block = reader.Read())
    samples->insert(samples->end(), block.begin(), block.end());
  return samples;
}

}  // namespace

AudioClip::AudioClip(std::span<const uint8_t> file, std::string name)
    : m_File(std::make_shared<std::vector<uint8_t>>(file.begin(), file.end())),
      m_Length(static_cast<float>(MediaStream(m_File, MediaStream::Kind::Sound).Length())) {
  SetName(std::move(name));
}

std::unique_ptr<SoundReader> AudioClip::Open() {
  if (m_Length > LongestDecoded) return std::make_unique<SoundReader>(m_File);
  if (!m_Samples) m_Samples = Decode(m_File);
  return std::make_unique<SoundReader>(m_Samples);
}

}  // namespace engine
