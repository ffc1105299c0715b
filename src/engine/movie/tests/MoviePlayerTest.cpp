/*
 * Plays a real movie from a bundle through a camera and checks pixels, time and the Finished
 * event. The fixture sets up player, clip and camera and counts how often the movie finishes; the
 * tests either let time run or jump with SetTime.
 */
#include "engine/movie/MoviePlayer.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/io/Bundle.h"
#include "engine/io/Files.h"
#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

class MoviePlayerTest : public EngineTest {
 protected:
  MoviePlayerTest() {
    Player->Clip = Movies->Find<MovieClip>("Chapter1");  // half a minute, 16 to 9
    Player->TargetCamera = SceneObject::Create("Camera")->Add<Camera>();
    Player->Finished += Bind<&MoviePlayerTest::OnFinished>(this);
  }
  void OnFinished() { ++FinishedCount; }

  Bundle* Movies = Bundle::Load(Files::PackageFolder() + "/extra_movie.bundle");
  MoviePlayer* Player = SceneObject::Create("Player")->Add<MoviePlayer>();
  int FinishedCount = 0;
};

TEST_F(MoviePlayerTest, FillsTheViewOfItsCameraUntilTheEnd) {
  // In a square view the picture is about 0.70 × 320 = 225 pixels high, which leaves bars of some
  // 47 pixels. Row 3 lies in one of them.
  Screen::SetSize(320, 320);
  Player->Play();
  RunSeconds(0.5f);
  Color32 evening = Pixel(160, 160);
  EXPECT_GT(evening.R, 150);
  EXPECT_EQ(Pixel(160, 3), (Color32{0, 0, 0})) << "below the picture";
  Player->SetTime(15);
  EXPECT_NE(Pixel(160, 160), evening);
  // Going back must show the same picture as playing up to that moment did.
  Player->SetTime(0.5);
  EXPECT_EQ(Pixel(160, 160), evening);

  // With 0.1 seconds left, 0.05 still play and the next 0.1 pass the end.
  Player->SetTime(Player->Length() - 0.1);
  RunSeconds(0.05f);
  EXPECT_TRUE(Player->IsPlaying());
  RunSeconds(0.1f);
  EXPECT_EQ(FinishedCount, 1);
  EXPECT_FALSE(Player->IsPlaying());
  EXPECT_EQ(Pixel(160, 160), (Color32{0, 0, 0}));
}

TEST_F(MoviePlayerTest, SkippingFinishesAtOnceAndMayStartTheNextOne) {
  Player->SetTime(Player->Length());
  EXPECT_EQ(FinishedCount, 0) << "nothing plays";

  // Declared before it is assigned, because the handler refers to it to remove itself; otherwise
  // each later end would start the movie again.
  Callback<> playAgain;
  playAgain = {Nobody, [&] {
                 Player->Finished -= playAgain;
                 Player->Play();
               }};
  Player->Finished += playAgain;
  Player->Play();
  Player->SetTime(Player->Length());
  EXPECT_EQ(FinishedCount, 1);
  EXPECT_TRUE(Player->IsPlaying());
  EXPECT_EQ(Player->Time(), 0);
}

}  // namespace
}  // namespace engine
