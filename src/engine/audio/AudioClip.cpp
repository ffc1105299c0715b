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

}  // namespace

AudioClip::AudioClip(std::span<const uint8_t> file, std::string name)
    : m_File(std::make_shared<std::vector<uint8_t>>(file.begin(), file.end())),
      m_Length(static_cast<float>(MediaStream(m_File, MediaStream::Kind::Sound).Length())) {
  SetName(std::move(name));
}

}  // namespace engine
