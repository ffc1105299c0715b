/*
 * Loads sounds and chooses how to keep them. A short one is decoded at once into 16-bit values and
 * its file dropped; a long one keeps its encoded file and is decoded anew by each reader. Open
 * hides the difference: it returns a reader of either kind, which shares the data and so can
 * outlive the clip.
 */
#include "engine/audio/AudioClip.h"

#include "engine/audio/SoundReader.h"
#include "engine/io/Asset.h"

namespace engine {

namespace {

Object* Load(std::span<const uint8_t> file, const std::string& path) {
  return new AudioClip(file, path);
}

// One loader serves all three, as the decoder tells the format from the content.
const AssetLoader loaders[] = {{typeid(AudioClip), ".ogg", &Load},
                               {typeid(AudioClip), ".mp3", &Load},
                               {typeid(AudioClip), ".wav", &Load}};

constexpr float LongestDecoded = 3;  // seconds, of 0.1 MB each, or 0.2 in stereo

int16_t Shortened(float value) {
  return static_cast<int16_t>(std::lround(std::clamp(value, -1.f, 1.f) * 32767));
}

std::shared_ptr<const DecodedSound> Decode(SoundReader& reader) {
  std::vector<StereoSample> samples;
  for (auto block = reader.Read(); !block.empty(); block = reader.Read())
    samples.insert(samples.end(), block.begin(), block.end());

  auto sound = std::make_shared<DecodedSound>();
  // A file with two equal channels counts as mono too, which halves its memory.
  sound->IsStereo =
      std::ranges::any_of(samples, [](const StereoSample& sample) { return sample.Left != sample.Right; });
  sound->Values.reserve(samples.size() * (sound->IsStereo ? 2 : 1));
  for (const StereoSample& sample : samples) {
    sound->Values.push_back(Shortened(sample.Left));
    if (sound->IsStereo) sound->Values.push_back(Shortened(sample.Right));
  }
  return sound;
}

class DecodedSoundReader final : public SoundReader {
 public:
  explicit DecodedSoundReader(std::shared_ptr<const DecodedSound> sound) : m_Sound(std::move(sound)) {}

  double Length() const override {
    return static_cast<double>(m_Sound->Values.size() / Step()) / SamplesPerSecond;
  }

  std::span<const StereoSample> Read() override {
    constexpr size_t AtOnce = 512;
    const std::vector<int16_t>& values = m_Sound->Values;
    // m_Next counts values, not samples, and stays a multiple of Step. From 1300 mono values come
    // blocks of 512, 512 and 276, then an empty one that marks the end.
    m_Samples.resize(std::min(AtOnce, (values.size() - m_Next) / Step()));
    for (StereoSample& sample : m_Samples) {
      sample = {static_cast<float>(values[m_Next]) / 32767.f,
                static_cast<float>(values[m_Next + Step() - 1]) / 32767.f};
      m_Next += Step();
    }
    return m_Samples;
  }

  void Seek(double seconds) override {
    m_Next = std::min(static_cast<size_t>(seconds * SamplesPerSecond) * Step(), m_Sound->Values.size());
  }

 private:
  size_t Step() const { return m_Sound->IsStereo ? 2 : 1; }

  std::shared_ptr<const DecodedSound> m_Sound;
  size_t m_Next = 0;                    // of its values
  std::vector<StereoSample> m_Samples;  // the last ones read
};

}  // namespace

AudioClip::AudioClip(std::span<const uint8_t> file, std::string name)
    : m_File(std::make_shared<std::vector<uint8_t>>(file.begin(), file.end())) {
  SetName(std::move(name));
  // m_Decoded is still empty, so this opens the encoded file, and a damaged one throws here.
  std::unique_ptr<SoundReader> reader = Open();
  m_Length = static_cast<float>(reader->Length());
  // A file that doesn't tell its length reports 0 and is decoded whole as well.
  if (m_Length > LongestDecoded) return;
  m_Decoded = Decode(*reader);
  m_File = nullptr;
  m_Length = static_cast<float>(Open()->Length());  // the file tells it only roughly
}

std::unique_ptr<SoundReader> AudioClip::Open() {
  if (m_Decoded) return std::make_unique<DecodedSoundReader>(m_Decoded);
  return Decoder::Get().OpenSound(m_File);
}

}  // namespace engine
