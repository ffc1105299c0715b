#include "foundation/AudioManager.h"

#include "engine/io/Preferences.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "foundation/AudioWell.h"
#include "foundation/EventManager.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::AudioClip;
using engine::AudioSource;
using engine::SceneObject;

class AudioManagerTest : public GameTest {
 protected:
  AudioManager* Manager = AudioManager::Instance();
  AudioClip* Steel = engine::Resources::Find<AudioClip>("Sounds/Steel");  // half a second
  AudioClip* Tap = engine::Resources::Find<AudioClip>("Sounds/Tap");      // 0.2 s
  AudioClip* Camp = engine::Resources::Find<AudioClip>("Music/Camp");     // eight seconds
  AudioSource* Music = Manager->Host()->Find("AudioSource (Music)")->Find<AudioSource>();
  AudioWell* Well = engine::Instantiate("AudioWells/Steel")->Find<AudioWell>();

  // The sources that play, apart from the music.
  std::vector<AudioSource*> Playing() {
    auto sources = Manager->Host()->GetAllInTree<AudioSource>();
    std::erase_if(sources, [this](AudioSource* source) { return source == Music || !source->IsPlaying(); });
    return sources;
  }
};

TEST_F(AudioManagerTest, TwentyFourSoundsAtATime) {
  for (int i = 0; i < 25; ++i) EventManager::QueueEvent(PlaySoundEvent{.Clip = Steel, .Volume = 0.5f});
  Frame();
  ASSERT_EQ(Playing().size(), 24u);
  EXPECT_FLOAT_EQ(Playing()[0]->Volume, 0.125f);

  engine::Clock::SetTimeScale(0);
  RunSeconds(0.6f);
  EXPECT_TRUE(Playing().empty());
  Manager->RequestPlaySound({.Clip = Tap});
  EXPECT_EQ(Playing().size(), 1u);
  Manager->Pause();
  Manager->RequestPlaySound({.Clip = Tap});
  EXPECT_EQ(Playing().size(), 1u);
}

TEST_F(AudioManagerTest, MusicWaitsWhileItIsMutedOrPaused) {
  engine::Preferences::Set("PlayerSettingsMusicVolume", 0.4f);
  Frame();
  Manager->PlayMusic(Camp, true);
  EXPECT_TRUE(Manager->IsMusicPlaying());
  EXPECT_FLOAT_EQ(Music->Volume, 0.4f);

  EventManager::QueueEvent(MusicVolumeChangeEvent{0});
  Frame();
  EXPECT_FALSE(Manager->IsMusicPlaying());
  Manager->PlayMusic(Steel, true);
  Manager->SetMusicVolume(1);
  EXPECT_TRUE(Manager->IsMusicPlaying());
  EXPECT_EQ(Music->Clip, Steel) << "what was asked for last";

  engine::FrameLoop::Pause(true);
  EXPECT_FALSE(Manager->IsMusicPlaying());
  engine::FrameLoop::Pause(false);
  EXPECT_EQ(Music->Clip, Steel);
  Manager->PlayMusic(nullptr, false);
  EXPECT_FALSE(Manager->IsMusicPlaying());
}

TEST_F(AudioManagerTest, AfterATrackPlayedOnceTheWaitingOneFollows) {
  Frame();
  Manager->QueueMusic(Camp, true);
  Manager->PlayMusic(Steel, false);
  RunSeconds(0.6f);
  EXPECT_EQ(Music->Clip, Camp);
  Manager->PlayMusic(Steel, false);
  Manager->QueueMusic(Camp, true);
  RunSeconds(0.3f);
  Manager->Pause();
  RunSeconds(1);
  Manager->Resume();
  EXPECT_EQ(Music->Clip, Camp) << "the last in the list";
  RunSeconds(1);
  EXPECT_EQ(Music->Clip, Camp);
  EXPECT_TRUE(Manager->IsMusicPlaying());
}

TEST_F(AudioManagerTest, TheSoundOfAClickOutlivesTheDialogThatItCloses) {
  SceneObject::Create("Camera")->SetTag("ParallaxCamera");
  auto* dialog = SceneObject::Create("Dialog");
  dialog->SetPosition({5, 0, 0});
  Well->Host()->SetParent(dialog);
  engine::Destroy(dialog);
  EventManager::QueueEvent(PlaySoundEvent{.Well = Well, .Target = dialog});
  Frame();
  ASSERT_EQ(Playing().size(), 1u);
  EXPECT_FLOAT_EQ(Playing()[0]->Pan, 0.5f) << "from where the dialog stood";
  Frame();
  EXPECT_EQ(Playing().size(), 1u);
}

TEST_F(AudioManagerTest, SoundsOfAWellFollowTheirTarget) {
  auto* listener = SceneObject::Create("Camera");
  listener->SetTag("ParallaxCamera");
  auto* target = SceneObject::Create("Soldier");
  target->SetPosition({5, 3, 0});
  Manager->SetSfxVolume(1);
  Manager->PlaySound({.Well = Well, .Target = target});
  Frames(2);
  ASSERT_EQ(Playing().size(), 1u);
  AudioSource* source = Playing()[0];
  EXPECT_GE(source->Pitch, 0.8f);
  EXPECT_LE(source->Pitch, 1.2f);

  struct Case {
    float X, Pan, Volume;
  };
  for (Case at : {Case{5, 0.5f, 1}, {-3, -0.3f, 1}, {14.4f, 0.9f, 0.55f}, {20, 0.9f, 0.1f}}) {
    Manager->PlaySound({.Well = Well, .Target = target});
    AudioSource* next = Playing().back();
    target->SetPosition({at.X, 0, 0});
    Frames(2);
    EXPECT_NEAR(next->Pan, at.Pan, 0.001f) << at.X;
    EXPECT_NEAR(next->Volume, at.Volume, 0.001f) << at.X;
  }
}

TEST_F(AudioManagerTest, LoopedSoundsEndWithTheirTarget) {
  SceneObject::Create("Camera")->SetTag("ParallaxCamera");
  Well->LifeMode = AudioWell::SfxLifeMode::TrackingLooped;
  for (bool isDestroyed : {false, true}) {
    auto* target = SceneObject::Create("Fire");
    Manager->PlaySound({.Well = Well, .Target = target});
    RunSeconds(2);
    EXPECT_EQ(Playing().size(), 1u);
    isDestroyed ? engine::DestroyNow(target) : target->SetActive(false);
    Frame();
    EXPECT_TRUE(Playing().empty());
  }
}

TEST_F(AudioManagerTest, TheLifeModeTellsWhatOutlivesItsTarget) {
  using enum AudioWell::SfxLifeMode;
  SceneObject::Create("Camera")->SetTag("ParallaxCamera");
  for (auto mode : {TrackingSingleShot, PersistentSingleShot}) {
    auto* target = SceneObject::Create("Soldier");
    auto* well = dynamic_cast<AudioWell*>(engine::CopyOnto(*Well, target));  // goes with it
    well->LifeMode = mode;
    well->PitchVariation = 0;
    Manager->PlaySound({.Well = well, .Target = target});
    Frame();
    engine::DestroyNow(target);
    RunSeconds(0.3f);
    EXPECT_EQ(Playing().size(), mode == PersistentSingleShot ? 1u : 0u);
  }
}

TEST_F(AudioManagerTest, WellsPickByWeight) {
  Well->Entries = {{Steel, 10}, {Camp, 0}, {Tap, 30}};
  std::map<AudioClip*, int> picked;
  for (int i = 0; i < 4000; ++i) ++picked[Well->PickEntry()->Clip];
  EXPECT_EQ(picked[Camp], 0);
  EXPECT_NEAR(picked[Steel], 1000, 150);
  Well->Entries = {{Camp, 0}};
  EXPECT_EQ(Well->PickEntry()->Clip, Camp);
  Well->Entries.clear();
  Manager->PlaySound({.Well = Well});
  EXPECT_TRUE(Playing().empty());
}

}  // namespace
}  // namespace game
