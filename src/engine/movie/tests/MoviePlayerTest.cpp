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
    Player->Clip = Movies->Find<MovieClip>("Chapter1");  // three seconds, 16 to 9: the sun rises over hills
    Player->TargetCamera = SceneObject::Create("Camera")->Add<Camera>();
    Player->Finished += Bind<&MoviePlayerTest::OnFinished>(this);
  }
  void OnFinished() { ++FinishedCount; }

  Bundle* Movies = Bundle::Load(Files::PackageFolder() + "/extra_movie.bundle");
  MoviePlayer* Player = SceneObject::Create("Player")->Add<MoviePlayer>();
  int FinishedCount = 0;
};

TEST_F(MoviePlayerTest, FillsTheViewOfItsCameraUntilTheEnd) {
  Screen::SetSize(320, 200);
  EXPECT_NEAR(Player->Length(), 3, 0.05);
  Player->Play();
  RunSeconds(2.5f);
  Color32 sun = Pixel(160, 115), hill = Pixel(160, 20);
  EXPECT_GT(sun.R, 230);
  EXPECT_LT(sun.B, 160);
  EXPECT_LT(hill.R, 60);
  EXPECT_EQ(Pixel(160, 3), (Color32{0, 0, 0})) << "below the picture";

  Player->SetTime(0.1);
  EXPECT_LT(Pixel(160, 115).R, 60) << "the sun is down again";

  RunSeconds(3);
  EXPECT_EQ(FinishedCount, 1);
  EXPECT_FALSE(Player->IsPlaying());
  EXPECT_EQ(Pixel(160, 115), (Color32{0, 0, 0}));
}

TEST_F(MoviePlayerTest, SkippingFinishesAtOnceAndMayStartTheNextOne) {
  Player->SetTime(Player->Length());
  EXPECT_EQ(FinishedCount, 0) << "nothing plays";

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
