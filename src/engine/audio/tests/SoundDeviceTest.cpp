#include <cstring>
#include <filesystem>

#include "engine/audio/AudioSource.h"
#include "engine/audio/SoundDevice.h"
#include "engine/audio/SoundReader.h"
#include "engine/io/Files.h"
#include "engine/io/Resources.h"
#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

// A sound device that writes what would be heard to a file, about twenty times as fast.
class SoundDeviceTest : public EngineTest {
 protected:
  SoundDeviceTest() {
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", Recording.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "1", 1);
    SoundDevice::Start();
  }
  ~SoundDeviceTest() override { unsetenv("SDL_AUDIODRIVER"); }

  struct Heard {
    float Left = 0, Right = 0;  // loudest
    float Seconds = 0;          // from the first to the last sound
  };
  Heard Listen(AudioSource* source) {
    // The device writes faster than the file could be read again and again.
    size_t before = std::filesystem::file_size(Recording);
    source->Play();
    size_t playing = std::filesystem::file_size(Recording);
    EXPECT_TRUE(WaitUntil([&] {
      return std::filesystem::file_size(Recording) >
             playing + 2 * SoundReader::SamplesPerSecond * sizeof(StereoSample);
    }));
    source->Stop();
    std::string bytes = Files::Read(Recording).substr(before);
    std::vector<StereoSample> samples(bytes.size() / sizeof(StereoSample));
    std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(StereoSample));

    Heard heard;
    size_t first = samples.size(), last = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
      float left = std::abs(samples[i].Left), right = std::abs(samples[i].Right);
      heard.Left = std::max(heard.Left, left);
      heard.Right = std::max(heard.Right, right);
      if (left + right < 0.0001f) continue;
      first = std::min(first, i);
      last = i;
    }
    if (last > first) heard.Seconds = static_cast<float>(last - first) / SoundReader::SamplesPerSecond;
    return heard;
  }

  std::string Recording = TestFolder() + "/heard";
};

TEST_F(SoundDeviceTest, VolumePanPitchAndLoopAreHeard) {
  ASSERT_TRUE(SoundDevice::IsOpen());
  auto* source = SceneObject::Create("Source")->Add<AudioSource>();
  source->Clip = Resources::Find<AudioClip>("Sounds/Steel");  // half a second
  Heard plain = Listen(source);
  EXPECT_GT(plain.Left, 0.3f);
  EXPECT_NEAR(plain.Left, plain.Right, 0.01f);
  EXPECT_NEAR(plain.Seconds, 0.5f, 0.05f);

  source->Volume = 0.5f;
  source->Pan = -0.5f;
  source->Pitch = 2;
  Heard changed = Listen(source);
  EXPECT_NEAR(changed.Left, plain.Left / 2, 0.05f);
  EXPECT_NEAR(changed.Right, plain.Left / 4, 0.03f);
  EXPECT_NEAR(changed.Seconds, 0.25f, 0.03f);

  source->Loop = true;
  EXPECT_GT(Listen(source).Seconds, 1.8f);
}

}  // namespace
}  // namespace engine
