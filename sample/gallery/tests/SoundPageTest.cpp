/*
 * Drives the gallery's battle and sound pages frame by frame and checks what a player would hear.
 * The first test records twenty seconds of battle music with drums and measures peak and average
 * level. The second starts the music, lets a film interrupt it and then skips the film.
 */
#include "data/AssetBundleManager.h"
#include "engine/audio/SoundRecording.h"
#include "engine/io/Bundle.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/io/Resources.h"
#include "foundation/AudioManager.h"
#include "foundation/VideoManager.h"
#include "gallery/Gallery.h"
#include "testing/GameTest.h"

namespace gallery {
namespace {

using game::AudioManager;

// Listens to the game as a player does, with both volumes up.
class SoundPageTest : public game::GameTest {
 protected:
  SoundPageTest() {
    for (const char* volume : {"PlayerSettingsMusicVolume", "PlayerSettingsSoundVolume"})
      engine::Preferences::Set(volume, 1.f);
    MakeScene();
    Frame();
  }
  engine::SoundRecording Heard;
};

TEST_F(SoundPageTest, ABattleIsAsLoudAsItShouldBe) {
  OpenPage("Battle");
  AudioManager::Instance()->PlayMusic(engine::Resources::Find<engine::AudioClip>("Music/battle-marsh"), true);
  AudioManager::Instance()->SetDrums(true);
  for (int frame = 0; frame < 20 * 60; ++frame) {
    // A sixtieth of a second is recorded after each frame, so the 1200 rounds give 20 seconds of
    // sound.
    Frame();
    Heard.Continue(1 / 60.0);
  }
  float loudest = 0;
  double power = 0;
  for (const engine::StereoSample& sample : Heard.Samples()) {
    loudest = std::max({loudest, std::abs(sample.Left), std::abs(sample.Right)});
    // The squares of both channels are averaged, so that power divided by the number of samples is
    // the mean power. A mean of 0.01 gives the expected -20 decibels; the tolerance of 3 allows
    // about half or double that power.
    power += (sample.Left * sample.Left + sample.Right * sample.Right) / 2;
  }
  EXPECT_LT(loudest, 0.86f);
  double decibels = 10 * std::log10(power / static_cast<double>(Heard.Samples().size()));
  EXPECT_NEAR(decibels, -20, 3);
}

TEST_F(SoundPageTest, TheFilmStopsTheMusicUntilItIsSkipped) {
  game::AssetBundleManager::Instance()->OnInitAssetBundleInfo(
      "extra_movie", engine::Bundle::Load(engine::Files::PackageFolder() + "/extra_movie.bundle"));
  OpenPage("Sound");
  Frames(30);
  Click(engine::World::FindObject("main"));
  EXPECT_TRUE(AudioManager::Instance()->IsMusicPlaying());
  Click(engine::World::FindObject("Film"));
  RunSeconds(2);
  // The pointer is kept, since the same player is asked again after the skip.
  auto* player = game::VideoManager::Instance()->videoPlayer.Get();
  EXPECT_NEAR(player->Time(), 2, 0.1);
  EXPECT_FALSE(AudioManager::Instance()->IsMusicPlaying());
  Click(engine::World::FindObject("VideoUIRoot")->Find("Root/VideoUIPanel/Btn"));
  EXPECT_FALSE(player->IsPlaying());
  EXPECT_TRUE(AudioManager::Instance()->IsMusicPlaying());
}

}  // namespace
}  // namespace gallery
