/*
 * Moves through the squad platforms by drag, button, dot and code, and checks which squad becomes
 * current, how further places open up and what a touch on a unit does. The view and the
 * PlayerSquads record must agree after each move, so every step is followed by enough play for the
 * camera to come to rest before the index is read.
 */
#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/scene/World.h"
#include "features/album/UnitDetailsDialog.h"
#include "features/older/platforms/PurchaseSquadSlotWidget.h"
#include "features/older/platforms/SquadDotsGrid.h"
#include "features/older/platforms/SquadPlatformsView.h"
#include "foundation/ScreenUtils.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "model/UnitInventory.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/TooltipWidget.h"

namespace game {
namespace {

class PlatformsTest : public MainScreenTest {
 protected:
  int CurrentSquad() { return PlayerData::Get().Record<PlayerSquads>().CurrentPlayerSquadIndex; }
};

TEST_F(PlatformsTest, WhereTheCameraComesToRestIsTheCurrentSquad) {
  // The test goes as far as index 2, so it needs at least three squads.
  ASSERT_GT(PlayerSquads::SquadCount(), 2);
  GameStateManager::SwitchToState<SquadPlatformsState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("squad_platforms"); }));
  Play(1);
  EXPECT_EQ(CurrentSquad(), 0);

  const auto width = static_cast<float>(engine::Screen::Width());
  const auto middle = static_cast<float>(engine::Screen::Height()) / 2;
  // On a screen 1000 wide this drag covers 700 and moves on by one squad. The one below covers 50,
  // and the camera must return to where it was.
  Drag({width * 0.9f, middle}, {width * 0.2f, middle});
  Play(2);
  EXPECT_EQ(CurrentSquad(), 1);
  Drag({width * 0.9f, middle}, {width * 0.85f, middle}, 60);
  Play(2);
  EXPECT_EQ(CurrentSquad(), 1) << "he has only looked";

  // Here the record is changed first and the camera has to follow; the Left button then goes back
  // from 2 to 1.
  PlayerData::Get().Record<PlayerSquads>().SwitchSquad(true);
  Play(2);
  EXPECT_EQ(CurrentSquad(), 2);
  Click(dynamic_cast<SquadPlatformsView&>(*GameStateManager::GetCurrentView()).Left);
  Play(2);
  EXPECT_EQ(CurrentSquad(), 1);
}

TEST_F(PlatformsTest, APlaceForOneMoreSquadComesWithALevelOrIsBought) {
  MayDiffer.insert({"level"});
  GameStateManager::SwitchToState<SquadPlatformsState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("squad_platforms"); }));
  auto& view = dynamic_cast<SquadPlatformsView&>(*GameStateManager::GetCurrentView());
  // One board serves whichever squad is in view, so the same reference is checked again after each
  // move.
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
  // Goes through Json to show that the seen place is saved. Only index 1 is listed; the first
  // squad never needed unlocking.
  EXPECT_EQ(PlayerSquads::FromJson(squads.ToJson()).SeenUnlocks, std::vector{1});

  // Set before moving on, so that the third place can be bought with gems at level 4.
  GameConfig::Change().Squads.AllowGemUnlock = true;
  Click(view.Right);
  Play(2);
  Click(place.GemButton);
  Play(1);
  EXPECT_TRUE(PlayerSquads::GetSquad(2)->SeenUnlock);
}

TEST_F(PlatformsTest, ATapGoesToASquadOrOpensACard) {
  auto& album = PlayerData::Get().Record<UnitInventory>();
  for (const UnitPrototype* unit : Units.FindAll([](const auto& row) { return row.IsCollectable; }))
    if (!album.FindUnit(unit->BaseUnitId())) album.AddCards(unit, 1)->CardLocked = false;
  GameStateManager::SwitchToState<SquadPlatformsState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("squad_platforms"); }));
  Play(1);
  const auto& view = dynamic_cast<SquadPlatformsView&>(*GameStateManager::GetCurrentView());
  ASSERT_EQ(view.Dots->Host()->ChildCount(), PlayerSquads::SquadCount());
  Click(view.Dots->Host()->Child(2));
  Play(2);
  EXPECT_EQ(CurrentSquad(), 2);
  Click(view.Dots->Host()->Child(0));
  Play(2);
  EXPECT_EQ(CurrentSquad(), 0);

  const engine::Camera* camera = ScreenUtils::ParallaxCamera();
  const auto* squads = camera->Host()->Parent()->Find("World/Squads");
  // Computed once, with the first squad at rest. The short drag must therefore let the camera come
  // back, or the press and the click below would miss the unit.
  const engine::Vector2 place = camera->WorldToScreen(squads->Child(0)->Find("Units")->Child(0)->Position());
  Drag(place, place + engine::Vector2(60, 0));
  Play(1);
  EXPECT_FALSE(DialogManager::CurrentDialog()) << "he has only looked around";
  Press(place);
  // Held long enough for the tooltip. Letting go after that must not count as a tap.
  Play(1.5f);
  EXPECT_FALSE(engine::World::FindAll<TooltipWidget>().empty());
  Release();
  Play(1);
  EXPECT_FALSE(DialogManager::CurrentDialog());
  Click(place);
  Play(1);
  const auto* details = DialogManager::FindDialog<UnitDetailsDialog>();
  ASSERT_TRUE(details);
  EXPECT_TRUE(details->Next->IsActive()) << "the others of his squad follow";
}

}  // namespace
}  // namespace game
