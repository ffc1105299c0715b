/*
 * Plays sounds and music through the manager and looks at the audio sources below its host: which
 * of them play, and with what clip, volume, pan, pitch and dimming. Requests reach it by direct
 * calls, by queued events, which wait for the next frame, and by the names of moments given to
 * engine::PlaySound. The lengths of the clips matter, as many tests wait just past the end of one
 * or stop just short of it.
 */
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
  // Stays first: members are initialized in the order of declaration, and Music and Drums are
  // looked up below its host.
  AudioManager* Manager = AudioManager::Instance();
  AudioClip* Frost = engine::Resources::Find<AudioClip>("Sounds/frost");  // half a second
  AudioClip* Coin = engine::Resources::Find<AudioClip>("Sounds/coin-1");  // 0.2 s
  AudioClip* Main = engine::Resources::Find<AudioClip>("Music/main");     // long
  AudioSource* Music = Manager->Host()->Find("AudioSource (Music)")->Find<AudioSource>();
  AudioSource* Drums = Manager->Host()->Find("AudioSource (Drums)")->Find<AudioSource>();
  AudioWell* Well = MakeWell();

  // With a single entry the choice of the well is certain.
  AudioWell* MakeWell() {
    auto* well = SceneObject::Create("Well")->Add<AudioWell>();
    well->Entries = {{Frost}};
    return well;
  }

  // The sources that play, apart from the music.
  std::vector<AudioSource*> Playing() {
    // The order is that of the tree, and tests rely on it: they take the last source for the
    // newest.
    auto sources = Manager->Host()->GetAllInTree<AudioSource>();
    std::erase_if(sources, [this](AudioSource* source) {
      return source == Music || source == Drums || !source->IsPlaying();
    });
    return sources;
  }
};

TEST_F(AudioManagerTest, TwentyFourSoundsAtATime) {
  for (int i = 0; i < 25; ++i) EventManager::QueueEvent(PlaySoundEvent{.Clip = Frost, .Volume = 0.5f});
  Frame();
  ASSERT_EQ(Playing().size(), 24u);
  EXPECT_FLOAT_EQ(Playing()[0]->Volume, 0.125f);

  // A stopped game doesn't stop its sounds: the clips of 0.5 seconds run out within 0.6, and their
  // sources are free again.
  engine::Clock::SetTimeScale(0);
  RunSeconds(0.6f);
  EXPECT_TRUE(Playing().empty());
  Manager->RequestPlaySound({.Clip = Coin});
  EXPECT_EQ(Playing().size(), 1u);
  Manager->Pause();
  // While the manager is paused a request starts nothing, so the count stays at one.
  Manager->RequestPlaySound({.Clip = Coin});
  EXPECT_EQ(Playing().size(), 1u);
}

TEST_F(AudioManagerTest, MusicWaitsWhileItIsMutedOrPaused) {
  engine::Preferences::Set("PlayerSettingsMusicVolume", 0.4f);
  Frame();
  Manager->PlayMusic(Main, true);
  EXPECT_TRUE(Manager->IsMusicPlaying());
  EXPECT_FLOAT_EQ(Music->Volume, 0.4f);

  // At volume 0 the music stops instead of playing unheard. A track asked for meanwhile is
  // remembered and starts once the volume is back.
  EventManager::QueueEvent(MusicVolumeChangeEvent{0});
  Frame();
  EXPECT_FALSE(Manager->IsMusicPlaying());
  Manager->PlayMusic(Frost, true);
  Manager->SetMusicVolume(1);
  EXPECT_TRUE(Manager->IsMusicPlaying());
  EXPECT_EQ(Music->Clip, Frost) << "what was asked for last";

  RunSeconds(0.3f);
  engine::FrameLoop::Pause(true);
  EXPECT_FALSE(Manager->IsMusicPlaying());
  engine::FrameLoop::Pause(false);
  EXPECT_EQ(Music->Clip, Frost);
  EXPECT_GE(Music->Position(), 0.2) << "it goes on where it was";
  // A request made during the pause wins over the track that the pause interrupted.
  engine::FrameLoop::Pause(true);
  Manager->PlayMusic(Main, true);  // a battle has begun meanwhile
  engine::FrameLoop::Pause(false);
  EXPECT_EQ(Music->Clip, Main);
  Manager->PlayMusic(nullptr, false);
  EXPECT_FALSE(Manager->IsMusicPlaying());
}

TEST_F(AudioManagerTest, AfterATrackPlayedOnceTheWaitingOneFollows) {
  Frame();
  // Queued before the other track is played: PlayMusic keeps the waiting list, so Main follows
  // when Frost ends after half a second.
  Manager->QueueMusic(Main, true);
  Manager->PlayMusic(Frost, false);
  RunSeconds(0.6f);
  EXPECT_EQ(Music->Clip, Main);
  Manager->PlayMusic(Frost, false);
  Manager->QueueMusic(Main, true);
  // The pause comes at 0.3 of Frost's 0.5 seconds, yet Resume goes to Main and not to the rest of
  // Frost.
  RunSeconds(0.3f);
  Manager->Pause();
  RunSeconds(1);
  Manager->Resume();
  EXPECT_EQ(Music->Clip, Main) << "the last in the list";
  RunSeconds(1);
  EXPECT_EQ(Music->Clip, Main);
  EXPECT_TRUE(Manager->IsMusicPlaying());
}

TEST_F(AudioManagerTest, MusicGoesOnWhereAShortPieceInterruptedIt) {
  Frame();
  // Main comes back in two ways: from the queue after Frost has ended, or by a direct call 0.2
  // seconds into it. Either way it must not start from the beginning.
  for (bool isCutShort : {false, true}) {
    Manager->PlayMusic(Main, true);
    RunSeconds(2);
    const double before = Music->Position();
    Manager->PauseMusic();
    Manager->PlayMusic(Frost, false);
    Manager->QueueMusic(Main, true);
    RunSeconds(isCutShort ? 0.2f : 0.6f);
    if (isCutShort) Manager->PlayMusic(Main, true);
    EXPECT_EQ(Music->Clip, Main);
    EXPECT_GE(Music->Position(), before);
  }
}

TEST_F(AudioManagerTest, TheSoundOfAClickOutlivesTheDialogThatItCloses) {
  SceneObject::Create("Camera")->SetTag("ParallaxCamera");
  auto* dialog = SceneObject::Create("Dialog");
  dialog->SetPosition({5, 0, 0});
  Well->Host()->SetParent(dialog);
  // The object ends only after the event has been delivered, so the well and the dialog's place
  // can still be read then. The second frame shows that the sound goes on without them.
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
  // The well was given no pitch of its own, so it varies by up to 0.2 around 1.
  EXPECT_GE(source->Pitch, 0.8f);
  EXPECT_LE(source->Pitch, 1.2f);

  struct Case {
    float X, Pan, Volume;
  };
  // The pan is a tenth of the distance to the side, held within 0.9: 5 gives 0.5, while 14.4 would
  // give 1.44 and stops at 0.9. The volume falls far out, to 0.1 at 20; 0.55 is halfway there.
  for (Case at : {Case{5, 0.5f, 1}, {-3, -0.3f, 1}, {14.4f, 0.9f, 0.55f}, {20, 0.9f, 0.1f}}) {
    Manager->PlaySound({.Well = Well, .Target = target});
    AudioSource* next = Playing().back();
    // Moved after the sound has begun, so the values show that the source follows its target.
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
    // Four times the length of the clip: only a loop can still be heard.
    RunSeconds(2);
    EXPECT_EQ(Playing().size(), 1u);
    // Switching the target off ends the loop just as destroying it does.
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
    // A changed pitch would change how long the clip lasts, and the check after 0.3 seconds needs
    // it to be still running.
    well->PitchVariation = 0;
    Manager->PlaySound({.Well = well, .Target = target});
    Frame();
    engine::DestroyNow(target);
    RunSeconds(0.3f);
    EXPECT_EQ(Playing().size(), mode == PersistentSingleShot ? 1u : 0u);
  }
}

TEST_F(AudioManagerTest, WellsPickByWeight) {
  Well->Entries = {{Frost, 10}, {Main, 0}, {Coin, 30}};
  std::map<AudioClip*, int> picked;
  // Frost has 10 of 40 parts, so about 1000 of 4000 picks. The standard deviation is about 27,
  // which makes a chance miss of 150 very unlikely. Weight 0 is not picked while others have some.
  for (int i = 0; i < 4000; ++i) ++picked[Well->PickEntry()->Clip];
  EXPECT_EQ(picked[Main], 0);
  EXPECT_NEAR(picked[Frost], 1000, 150);
  // When no entry has any weight, one is picked all the same.
  Well->Entries = {{Main, 0}};
  EXPECT_EQ(Well->PickEntry()->Clip, Main);
  // An empty well is no error; the request just makes no sound.
  Well->Entries.clear();
  Manager->PlaySound({.Well = Well});
  EXPECT_TRUE(Playing().empty());
}

// --- What the sample's sounds ask for ---

TEST_F(AudioManagerTest, AMomentIsHeardByItsWell) {
  Frame();
  engine::PlaySound("unit.slowed");
  ASSERT_EQ(Playing().size(), 1u);
  EXPECT_TRUE(Playing()[0]->Clip->Name().starts_with("frozen"));
  // This name stands for silence: with the coin after it, two sources play and not three.
  engine::PlaySound("none");
  engine::PlaySound("coin");
  EXPECT_EQ(Playing().size(), 2u);
  // A misspelled name is logged as an error and doesn't throw.
  ExpectError("no moment and no audio well 'window.opne'");
  engine::PlaySound("window.opne");
}

TEST_F(AudioManagerTest, OfTooManyTheOldestGivesWay) {
  Frame();
  // Five hits compete for four places, so the first hit-wood makes room for the last. Of the two
  // tips one remains.
  for (const char* hit : {"hit-wood", "hit-stone", "hit-metal", "hit-cloth", "hit-wood", "tip", "tip"})
    engine::PlaySound(hit);
  std::vector<std::string> heard;
  // Eight letters tell the hits apart, whatever else the name of the clip holds.
  for (AudioSource* source : Playing()) heard.push_back(source->Clip->Name().substr(0, 8));
  EXPECT_THAT(heard, testing::UnorderedElementsAre("hit-ston", "hit-meta", "hit-clot", "hit-wood", "tip"));
}

// A tap, the window that it opens and a tip in there begin almost at once.
TEST_F(AudioManagerTest, OfNoticesThatBeginTogetherTheMostImportantIsHeard) {
  Frame();
  // Starts the moments without a frame between them and joins the names of what plays, so a single
  // name also proves that nothing else is heard. The two seconds afterwards let it fade from the
  // next call.
  auto heard = [this](const std::vector<const char*>& moments) {
    for (const char* moment : moments) engine::PlaySound(moment);
    std::string names;
    for (AudioSource* source : Playing()) names += source->Clip->Name();
    RunSeconds(2);
    return names;
  };
  EXPECT_EQ(heard({"button.click", "window.open", "tip.open"}), "window-falls");
  // Importance decides and not order: the window's opening wins from the middle of the list above
  // and from its end here.
  EXPECT_EQ(heard({"button.click", "window.close", "window.open"}), "window-falls");
  EXPECT_EQ(heard({"button.click", "refused"}), "error");
  EXPECT_EQ(heard({"window.open", "window.open"}), "window-falls");

  // A notice 0.1 seconds old still gives way to a more important one. At 0.2 seconds the window's
  // sound stays, and the tip is heard beside it.
  engine::PlaySound("button.press");
  RunSeconds(0.1f);
  EXPECT_EQ(heard({"window.open"}), "window-falls") << "when the finger leaves the button";
  engine::PlaySound("window.open");
  RunSeconds(0.2f);
  EXPECT_EQ(heard({"tip.open"}), "window-fallstip") << "not cut short by what comes later";
}

TEST_F(AudioManagerTest, NoRecordingComesTwiceInARow) {
  Well->Entries = {{Frost}, {Coin}, {Main}};
  Well->NeverRepeats = true;
  const AudioWellEntry* last = nullptr;
  for (int i = 0; i < 100; ++i) {
    // Entries are compared by address, which holds as long as the list isn't changed within the
    // loop.
    const AudioWellEntry* next = Well->PickEntry();
    EXPECT_NE(next, last);
    last = next;
  }
}

TEST_F(AudioManagerTest, TheMusicStepsBackForWhatMattersMore) {
  Frame();
  Manager->PlayMusic(Main, true);
  engine::PlaySound("giant-sneeze");  // he breathes in first
  // After one second the music is still at full strength. It is 8 decibels down at 1.5 seconds and
  // back by 2.5.
  RunSeconds(1);
  EXPECT_FLOAT_EQ(Music->Dimming, 1);
  RunSeconds(0.5f);
  EXPECT_NEAR(Music->Dimming, engine::FromDecibels(-8), 0.01f);
  RunSeconds(1);
  EXPECT_FLOAT_EQ(Music->Dimming, 1);

  engine::PlaySound("snore");
  engine::PlaySound("oar");  // a hero's blow
  RunSeconds(0.1f);
  ASSERT_EQ(Playing().size(), 2u);
  EXPECT_NEAR(Playing()[0]->Dimming, engine::FromDecibels(-4), 0.01f);
  EXPECT_FLOAT_EQ(Playing()[1]->Dimming, 1);
  // A second blow doesn't add to the first: the snore stays 4 decibels down, not 8.
  engine::PlaySound("kettle");  // another one's
  Frame();
  EXPECT_NEAR(Playing()[0]->Dimming, engine::FromDecibels(-4), 0.01f);
}

TEST_F(AudioManagerTest, TheDrumsOfABattleFadeInAndOut) {
  Frame();
  Manager->SetMusicVolume(1);
  Manager->PlayMusic(engine::Resources::Find<AudioClip>("Music/battle"), true);
  // The drums run from the start of the track at volume 0; SetDrums only fades them.
  EXPECT_TRUE(Drums->IsPlaying());
  EXPECT_EQ(Drums->Volume, 0);
  Manager->SetDrums(true);
  // Fading in reaches half after 0.5 seconds, fading out needs a whole second for it.
  RunSeconds(0.5f);
  EXPECT_NEAR(Drums->Volume, 0.5f, 0.05f);
  RunSeconds(1);
  Manager->SetDrums(false);
  RunSeconds(1);
  EXPECT_NEAR(Drums->Volume, 0.5f, 0.05f);
  Manager->PlayMusic(Main, true);
  EXPECT_FALSE(Drums->IsPlaying()) << "this one has none";
}

}  // namespace
}  // namespace game
