#include "data/GameConfig.h"
#include "engine/draw/Screen.h"
#include "features/older/platforms/PurchaseSquadSlotWidget.h"
#include "features/older/platforms/SquadPlatformsView.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"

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

TEST_F(PlatformsTest, APlaceForOneMoreSquadComesWithALevelOrIsBought) {
  GameStateManager::SwitchToState<SquadPlatformsState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("squad_platforms"); }));
  auto& view = dynamic_cast<SquadPlatformsView&>(*GameStateManager::GetCurrentView());
  auto& place = *view.Slot;
  auto goTo = [&](int level) {
    PlayerData::Get().SetPlayerLevel(level, 0);
    Play(1);
    DialogManager::CloseAll();  // the congratulation
    Play(1);
  };
  goTo(3);
  EXPECT_FALSE(place.Board->IsActive()) << "the first one was always his";
  Click(view.Right);
  Play(2);
  EXPECT_TRUE(place.LevelLabel->Host()->IsActive());
  EXPECT_FALSE(place.GemButton->IsActive());
  EXPECT_FALSE(place.UnlockNowButton->IsActive());
  goTo(4);
  Click(place.UnlockNowButton);
  Play(1);
  EXPECT_FALSE(place.Board->IsActive());
  const auto& squads = PlayerData::Get().Record<PlayerSquads>();
  EXPECT_EQ(PlayerSquads::FromJson(squads.ToJson()).SeenUnlocks, std::vector{1});

  GameConfig::Change().Squads.AllowGemUnlock = true;
  Click(view.Right);
  Play(2);
  Click(place.GemButton);
  Play(1);
  EXPECT_TRUE(PlayerSquads::GetSquad(2)->SeenUnlock);
}

}  // namespace
}  // namespace game
