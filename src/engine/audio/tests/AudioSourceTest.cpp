/*
 * Checks that a source without a device still ends on time, by its clip's length, pitch and loop,
 * and that a damaged file yields an error and no clip.
 */
#include "engine/audio/AudioSource.h"

#include "engine/io/Files.h"
#include "engine/io/Resources.h"
#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

class AudioSourceTest : public EngineTest {
 protected:
  AudioSourceTest() { Source->Clip = Resources::Find<AudioClip>("Sounds/pot"); }
  // Made before the constructor's body runs, which already sets the clip.
  AudioSource* Source = SceneObject::Create("Source")->Add<AudioSource>();
};

TEST_F(AudioSourceTest, PlaysByRealTimeWithoutADevice) {
  ASSERT_TRUE(Source->Clip);
  EXPECT_EQ(Source->Clip->Name(), "pot");
  float length = Source->Clip->Length();
  EXPECT_GT(length, 0.3f);

  // Game time stands still from here on, so only real time can end the sound.
  Clock::SetTimeScale(0);
  Source->Play();
  // The checks lie 0.1 s before the end and 0.1 s after it.
  RunSeconds(length - 0.1f);
  EXPECT_TRUE(Source->IsPlaying());
  RunSeconds(0.2f);
  EXPECT_FALSE(Source->IsPlaying());

  Source->Pitch = 2;
  Source->Play();
  RunSeconds(length / 2 + 0.05f);
  EXPECT_FALSE(Source->IsPlaying()) << "at double speed it ends in half the time";

  Source->Loop = true;
  Source->Play();
  RunSeconds(2);
  EXPECT_TRUE(Source->IsPlaying());
  Source->Host()->SetActive(false);
  EXPECT_FALSE(Source->IsPlaying());
}

TEST_F(AudioSourceTest, DamagedSoundsAreReported) {
  ExpectError("Broken");
  // Only the mark that begins an Ogg page is there. The bundle itself has to load nevertheless,
  // for Find is called on it.
  Files::Write(TestFolder() + "/bundle/Broken.ogg", "OggS and nothing more");
  EXPECT_EQ(Bundle::Load(TestFolder() + "/bundle")->Find<AudioClip>("Broken"), nullptr);
}

}  // namespace
}  // namespace engine
