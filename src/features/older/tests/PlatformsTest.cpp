#include "engine/draw/Screen.h"
#include "features/older/platforms/SquadPlatformsView.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "testing/MainScreenTest.h"

namespace game {
namespace {

class PlatformsTest : public MainScreenTest {
 protected:
  int CurrentSquad() { return PlayerData::Get().Record<PlayerSquads>().CurrentPlayerSquadIndex; }
};

TEST_F(PlatformsTest, WhereTheCameraComesToRestIsTheCurrentSquad) {
  ASSERT_GT(PlayerSquads::SquadCount(), 2);
  GameStateManager::SwitchToState<SquadPlatformsState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("squad_platforms"); }));
  Play(1);
  EXPECT_EQ(CurrentSquad(), 0);

  const auto width = static_cast<float>(engine::Screen::Width());
  const auto middle = static_cast<float>(engine::Screen::Height()) / 2;
  Drag({width * 0.9f, middle}, {width * 0.2f, middle});
  Play(2);
  EXPECT_EQ(CurrentSquad(), 1);
  Drag({width * 0.9f, middle}, {width * 0.85f, middle}, 60);
  Play(2);
  EXPECT_EQ(CurrentSquad(), 1) << "he has only looked";

  PlayerData::Get().Record<PlayerSquads>().SwitchSquad(true);
  Play(2);
  EXPECT_EQ(CurrentSquad(), 2);
  Click(dynamic_cast<SquadPlatformsView&>(*GameStateManager::GetCurrentView()).Left);
  Play(2);
  EXPECT_EQ(CurrentSquad(), 1);
}

}  // namespace
}  // namespace game
