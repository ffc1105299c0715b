/*
 * Tests the old maps on two levels. GateMapsTest plays them through the main screen: it enters the
 * maps, fights, turns reward cards, opens chests and goes through the gate, and compares the
 * record and the card count before and after. MapTrackingTest works on records without that
 * screen, building them with After to check the order of gates, the levels of enemies, and saving
 * and reading. The last test checks that the tables of gates and maps refer to rows and templates
 * that exist.
 */
#include "battle.pb.h"
#include "battle/screen/BattleFailDialog.h"
#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "data/LevelCurve.h"
#include "data/RewardPoolPrototype.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/io/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/chests/RewardRevealDialog.h"
#include "features/oldmaps/GatePrototype.h"
#include "features/oldmaps/MapChooserView.h"
#include "features/oldmaps/MapPrototype.h"
#include "features/oldmaps/MapTracking.h"
#include "features/oldmaps/MapUtils.h"
#include "features/oldmaps/PVEBattleRewardDialog.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/UnitInventory.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {
namespace {

using engine::Json;

class GateMapsTest : public MainScreenTest {
 protected:
  GateMapsTest() {
    MayDiffer.insert({"card"});
    // UnitCardUtils::PickUnit draws only from enabled races, so the tests name them rather than
    // rely on the configuration.
    GameConfig::Change().Races.EnabledRaces = {"human", "orc"};
    for (int stage = 1; stage <= 5; ++stage) OpenStage(stage);
  }

  static MapTracking& Tracking() { return PlayerData::Get().Record<MapTracking>(); }
  static MapChooserView& View() { return dynamic_cast<MapChooserView&>(*GameStateManager::GetCurrentView()); }
  // This is the entry that the record remembers, not a position measured on the screen.
  static int Centered() { return Tracking().LastEntry; }

  void Enter() {
    FeatureDoor::Enter("OLD_MAPS");
    WaitForMaps();
  }
  void WaitForMaps() {
    // A failed ASSERT leaves just this helper and the test itself goes on, so later failures may
    // be mere consequences of the first one.
    ASSERT_TRUE(PlayUntil([] { return IsIn("world_map"); }));
    Play(3);
  }
  void LookAt(int entry) {
    // Entries 0 and 1 are the two maps, and entry 2 is the gate.
    View().Center->CenterOn(View().Entries->Host()->Child(entry));
    Play(2);
  }
  void GoThrough() {
    Click(View().GoThroughButton->Host());
    Play(1);
  }
  // The next battle, by the large button.
  void GoIntoBattle() {
    Click(View().BattleButton);
    Play(1);
    // The large button only opens this dialog; the battle starts from there.
    auto* ready = DialogManager::FindDialog<BattleReadyDialog>();
    ASSERT_TRUE(ready);
    ready->OnPlayBtnClick();
  }
  // The battle has to be running before the player's own tower can be destroyed, and until it is
  // loaded FindBattle has nothing to give. That is why both are tested in this order.
  void Lose() {
    ASSERT_TRUE(
        PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
    Play(1);
    StageManager::Instance()->KillTower(StageManager::Instance()->PlayerArmy.Get());
    ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<BattleFailDialog>(); }));
    Play(2);
    DialogManager::FindDialog<BattleFailDialog>()->BTN_BackToMainScreen();
  }
  // For each goal that he has reached.
  void TakeCards() {
    auto dialog = engine::Ref(DialogManager::FindDialog<PVEBattleRewardDialog>());
    ASSERT_TRUE(dialog);
    EXPECT_NE(dialog->Cards->Child(0)->Find("Back/People")->Get<engine::ui::Sprite>()->SpriteName(), "");
    // All three cards are clicked however many goals were reached. Clicks beyond the cards that
    // are due turn nothing, as ForEachNewGoalOneCardIsTurned shows.
    for (int card = 0; card < 3; ++card) Click(dialog->Cards->Child(card));
    Play(8);
    Click(dialog->Onwards->Host());
    Play(2);
  }
  void OpenChest(int map) {
    Click(View().Entries->Host()->Child(map)->Find("Chest"));
    Play(1);
    auto* chest = DialogManager::FindDialog<RewardChestOpenDialog>();
    ASSERT_TRUE(chest);
    chest->OnChestClick();
    Play(1);
    DialogManager::FindDialog<RewardRevealDialog>()->OnBackPressed();
    Play(3);
  }
  // Adds up the cards of all units, so a test can measure a reward without knowing which units
  // were drawn.
  static int CardCount() {
    int count = 0;
    for (const auto& [unit, card] : PlayerData::Get().Record<UnitInventory>().Inventory())
      count += card->CardCount;
    return count;
  }
};

TEST_F(GateMapsTest, DevelopersChooseTheEnemies) {
  // The overrides have to be set before the maps are generated, as that is when the enemies get
  // their levels and stars. The record is a local one, so the player's own maps play no part.
  GameConfig& config = GameConfig::Change();
  config.PvEUseBattleLevelDeltaOverride = true;
  config.PvEBattleLevelDeltaOverride = 100;
  config.HackEnemiesRarityOverride = 4;
  MapTracking tracking;
  ASSERT_TRUE(MapUtils::GenerateMaps(tracking));
  for (const BattleSave* battle : tracking.Battles())
    for (const StoryEnemy& enemy : battle->Enemies) {
      EXPECT_EQ(enemy.Level, 100);
      EXPECT_EQ(enemy.Star, 4);
    }
}

TEST_F(GateMapsTest, WhereAMapHasGotAnotherBattleSomebodyFights) {
  ASSERT_TRUE(MapUtils::CheckMaps());
  Json saved = Tracking().ToJson();
  // The second battle of the first map now names a battle that doesn't exist. Reading leaves it
  // without enemies, and the next CheckMaps has to fill it again.
  saved["Maps"].At(0)["Bat"].At(1)["Pr"].Set("Id", "GONE");
  Tracking() = MapTracking::FromJson(saved);
  EXPECT_TRUE(Tracking().Battles()[1]->Enemies.empty());
  MapUtils::CheckMaps();
  for (const BattleSave* battle : Tracking().Battles()) EXPECT_FALSE(battle->Enemies.empty());
}

TEST_F(GateMapsTest, TwoMapsOfBattlesOpenTheGateToTheNextOnes) {
  // Both values are taken before the first battle and compared after the last, to show that these
  // battles neither start on the server nor count as played.
  const int64_t battlesOnServer = PlayerOnServer->Kept<BattleStartResponse>().instanceid();
  const auto& history = PlayerData::Get().Record<PlayerHistoryTracking>();
  const int played = history.GetTrackedInfo(TrackedInfoKey::TotalBattlePlayed);
  Enter();
  // The gate is tried before anything is won and must not let the player through.
  LookAt(2);
  GoThrough();
  EXPECT_EQ(Tracking().CurrentGate()->Number, 1) << "it is shut";
  LookAt(0);

  GoIntoBattle();
  Lose();
  WaitForMaps();
  // A lost battle is no progress, so the ten wins below start from zero.
  EXPECT_EQ(Tracking().CompletedCount(GateObjective::Victory), 0);
  for (int battle = 0; battle < 10; ++battle) {
    // Each map has five battles: 0 to 4 centre the first map and 5 to 9 the second.
    ASSERT_EQ(Centered(), battle / 5) << "the next battle is in view";
    GoIntoBattle();
    WinBattle();
    WaitForMaps();
    ASSERT_EQ(Tracking().CompletedCount(GateObjective::Victory), battle + 1);
    // Counted after the battle and before the cards are turned, so the difference is what the
    // cards brought. It is a lower bound because one card may give several.
    const int cards = CardCount();
    TakeCards();
    EXPECT_GE(CardCount(), cards + 3);
    // The first map is finished after its fifth battle and its chest is opened. That of the second
    // map is left closed on purpose, for the checks after the loop.
    if (battle == 4) OpenChest(0);
  }
  EXPECT_EQ(Centered(), 1) << "a chest waits for him there";
  LookAt(2);
  EXPECT_EQ(Tracking().PortalLevel(), 3);
  EXPECT_EQ(PlayerOnServer->Kept<BattleStartResponse>().instanceid(), battlesOnServer)
      << "nobody has told it";
  EXPECT_EQ(history.GetTrackedInfo(TrackedInfoKey::TotalBattlePlayed), played);
  EXPECT_FALSE(engine::Preferences::Has("UnpaidBattle_" + std::to_string(PlayerData::Get().Uuid)));

  // This count is the base for both checks below: the button gives exactly 10, and going through
  // the gate brings at least 41 more from what was not collected.
  const int cards = CardCount();
  Click(View().Host()->Find("AtGate/Victory/ClaimButton"));
  Play(1);
  EXPECT_EQ(CardCount(), cards + 10);
  GoThrough();
  Play(4);
  EXPECT_GE(CardCount(), cards + 10 + 10 + 15 + 16) << "what he left behind came after him";
  EXPECT_EQ(Tracking().CurrentGate()->Number, 2);
  // The new gate has brought its own maps, and the view is back at the first of them.
  EXPECT_EQ(Tracking().Maps.front().Prototype->Id, "OLD_MAP_03");
  EXPECT_EQ(Centered(), 0);
  EXPECT_TRUE(View().BattleButton->IsActive());
}

TEST_F(GateMapsTest, HeLeavesGoalsBehindOnlyWhenHeWants) {
  Enter();
  // Every battle is marked as won without being played, with the third goal still open. So the
  // gate can be passed, but something would be left behind.
  for (BattleSave* battle : Tracking().Battles()) battle->UpdateBattleObjectives(true, true, false);
  LookAt(2);
  GoThrough();
  // The left button declines, and the player stays at the first gate. The right one below agrees,
  // and the second gate follows.
  Answer(&TipManagerDialog::m_LeftBtn);
  Play(2);
  EXPECT_EQ(Tracking().CurrentGate()->Number, 1);
  GoThrough();
  Answer(&TipManagerDialog::m_RightBtn);
  Play(4);
  EXPECT_EQ(Tracking().CurrentGate()->Number, 2);
}

TEST_F(GateMapsTest, ForEachNewGoalOneCardIsTurned) {
  Json row = Json::NewObject({{"rewardsRace", "orc"}, {"rewards", Json::NewList()}});
  row["rewards"].Add(Json::NewObject({{"quality", "Common"}, {"count", 5}, {"probability", 101}}));
  const auto battle = engine::ReadRow<PvEBattlePrototype>(row);
  auto dialog = DialogManager::PopDialog<PVEBattleRewardDialog>();
  // All three goals are reached but two of them are new, so two cards may be turned.
  dialog->SetData(battle, {true, true, true}, {true, false, true});
  Play(1);
  auto countTurned = [&] {
    // A card counts as turned once the number on its face is showing.
    return std::ranges::count_if(dialog->Cards->Children(), [](const engine::SceneObject* card) {
      return card->Find("Face/CardCount")->IsActive();
    });
  };
  // The second click on card 1 must not use up a turn, or card 3 would stay covered and the count
  // below would be 1. Escape is pressed before each click because the dialog may not close while a
  // card is still due.
  for (int card : {1, 1, 3}) {  // one that is turned stays so
    PressKey(engine::Key::Escape);
    EXPECT_TRUE(dialog->IsShowing()) << "he has yet to choose";
    Click(dialog->Cards->Child(card));
    Play(3);
  }
  EXPECT_EQ(countTurned(), 2);
  // Both turns are used, so another card stays covered, and from now on Escape closes the dialog.
  Click(dialog->Cards->Child(0));
  Play(3);
  EXPECT_EQ(countTurned(), 2);
  PressKey(engine::Key::Escape);
  Play(1);
  EXPECT_FALSE(DialogManager::FindDialog<PVEBattleRewardDialog>());
}

// --- The record ---

class MapTrackingTest : public ContentTest {
 protected:
  // As if he had gone through so many gates.
  static MapTracking After(int gates) {
    MapTracking tracking;
    // The loop includes the last number: After(0) stands before gate 1, and After(8) has passed
    // eight gates and stands before the ninth.
    for (int gate = 0; gate <= gates; ++gate) {
      // GenerateMaps refuses while the current gate is active, so each gate is closed before the
      // next is made. In the first round there is none yet.
      if (GateSave* last = tracking.CurrentGate()) last->IsActive = false;
      EXPECT_TRUE(MapUtils::GenerateMaps(tracking));
    }
    return tracking;
  }
};

TEST_F(MapTrackingTest, GatesComeInTheirOrderThenByChance) {
  for (int number = 1; number <= 9; ++number) {
    MapTracking tracking = After(number - 1);
    // The addresses are compared, so it has to be the very row of the table and not merely one
    // like it.
    EXPECT_EQ(tracking.CurrentGate()->Prototype, &Gates.At(number - 1));
    EXPECT_EQ(tracking.Maps.size(), 2) << "those of the last gate are gone";
  }
  // From the tenth gate on chance decides, so the test asks for a property of the row and not for
  // a certain one.
  MapTracking tracking = After(12);
  EXPECT_EQ(tracking.CurrentGate()->Number, 13);
  EXPECT_GE(tracking.CurrentGate()->Prototype->BattleLevelDeltaMin, 2)
      << "He has left the first ones behind.";
  EXPECT_FALSE(MapUtils::GenerateMaps(tracking)) << "he has not gone through yet";
}

TEST_F(MapTrackingTest, EnemiesComeAsTheStoryKnowsThemAndGrowTowardsTheGate) {
  MapTracking tracking = After(8);
  const std::vector<BattleSave*> battles = tracking.Battles();
  const auto& first = *battles.front();
  // The battle shares its id with a battle of the story, whose enemies give the level to start
  // from. At the ninth gate the first battle adds 3 to it.
  EXPECT_EQ(first.Enemies.front().Level, StoryEnemies(*StageOf(first.Prototype->Id)).front().Level + 3);
  for (const BattleSave* battle : battles) {
    EXPECT_EQ(battle->Enemies.size(), battle->Prototype->Formation.size());
    EXPECT_GT(battle->Enemies.front().Level, 3) << battle->Prototype->Id;
  }
}

TEST_F(MapTrackingTest, ABattleBringsTheArmyThatItNames) {
  Armies.Read(
      R"({"Armies": [{"id": "guests", "unit01": "slinger_01", "hero": "oda_01", "levelHero": 8,
      "tower": "mossjaw_01"}]})",
      AnyTable::Absent::Stay);
  LevelCurves.Read(R"({"td_level_curve_data": [{"id": "weaker", "value": [-1]}]})", AnyTable::Absent::Stay);
  // Both ends of the range name the same curve, so the level expected below doesn't depend on
  // chance.
  GameConfig::Change().PvEBattleLevelRandomRangeId = {"weaker", "weaker"};
  PvEBattles.Read(R"({"td_pve_battle_data": [{"id": "visit", "enemyArmy": "guests"}]})",
                  AnyTable::Absent::Stay);
  BattleSave visit({GateMapType, 1, 1, 1}, "visit");
  visit.AdjustEnemies(5, 2);
  // The checks look at the record that was read back, so they cover the saving of these enemies
  // too.
  const BattleSave read(visit.ToJson());
  ASSERT_EQ(read.Enemies.size(), 3);
  // The hero comes after the one unit of the army and before its tower.
  EXPECT_EQ(read.Enemies[1].Unit, "oda_01");
  EXPECT_EQ(read.Enemies[1].Level, 9);
}

TEST_F(MapTrackingTest, WhatIsSavedComesBack) {
  MapTracking tracking = After(60);  // their numbers have passed 100
  // These changes move the record away from its defaults, so that a field lost in saving shows up
  // below.
  tracking.Battles()[0]->UpdateBattleObjectives(true, false, true);
  tracking.Maps[0].SlotChoices["Sketch"] = 2;
  tracking.Maps[0].RewardClaimed = true;
  tracking.Cards = {tracking.Battles()[0]->Prototype, {true, false, true}, {false, false, true}};
  tracking.UnlockNextBattle();
  // The record goes through text, not just through a tree of values, as it would when it is
  // stored.
  const std::string saved = tracking.ToJson().Write();
  MapTracking read = MapTracking::FromJson(Json::Parse(saved));
  EXPECT_EQ(read.CurrentGate()->Number, 61);
  EXPECT_EQ(read.CurrentBattle()->Id.StageId, 1);
  EXPECT_TRUE(read.CurrentBattle()->Unlocked);
  EXPECT_EQ(read.Battles()[0]->Objectives, (std::array{true, false, true}));
  EXPECT_TRUE(read.Maps[0].RewardClaimed);
  EXPECT_EQ(read.Cards.Battle, tracking.Cards.Battle);
  EXPECT_EQ(read.Cards.ReachedNow, tracking.Cards.ReachedNow);
  EXPECT_EQ(read.Battles()[9]->Enemies.back().Level, tracking.Battles()[9]->Enemies.back().Level);
  // Reading and writing once more must give the same text, which also covers fields that aren't
  // compared one by one.
  EXPECT_EQ(MapTracking::FromJson(read.ToJson()).ToJson().Write(), read.ToJson().Write());
}

TEST_F(MapTrackingTest, DamagedSavesGiveWhatCanBeRead) {
  // A fresh record with two maps of five battles is damaged in three places: a counter that is no
  // number, a negative one, and a map that doesn't exist. Each may cost only what it touches.
  Json saved = After(0).ToJson();
  saved.Set("Gc", "x");
  saved.Set("Ic", "-4");
  saved["Maps"].At(0).Set("Pid", "GONE");
  MapTracking read = MapTracking::FromJson(saved);
  EXPECT_EQ(read.GateCounter, 0);
  EXPECT_EQ(read.MapCounter, 2);
  EXPECT_EQ(read.Battles().size(), 5) << "those of the other map";
  // The map with the first battles is gone, yet the player must still have a battle to go on with.
  EXPECT_TRUE(read.CurrentBattle()->Unlocked);
  EXPECT_TRUE(MapTracking::FromJson(Json::ParseOrEmpty("")).Gates.empty());
}

TEST_F(MapTrackingTest, WhoDoesWellMeetsQuickerEnemies) {
  BattleSave battle({GateMapType, 0, 1, 0}, "lowcrossing_2");
  battle.UpdateBattleObjectives(false, false, false);
  EXPECT_FLOAT_EQ(battle.SmartDifficulty(), 0);
  // Twelve full successes are enough to reach the upper end, where the value is exactly 1. A
  // single victory without the other two goals then takes 0.15 off.
  for (int victory = 0; victory < 12; ++victory) battle.UpdateBattleObjectives(true, true, true);
  EXPECT_FLOAT_EQ(battle.SmartDifficulty(), 1);
  battle.UpdateBattleObjectives(true, false, false);
  EXPECT_FLOAT_EQ(battle.SmartDifficulty(), 0.85f);
}

// Ids in the tables are plain text, so a wrong one would show only when a map is used. Here the
// maps, battles, chests and rewards are looked up in their tables, and each template has to be
// found among the resources.
TEST_F(ContentTest, OldMaps) {
  Refers(Gates, &GatePrototype::Maps, Maps);
  Refers(Maps, &MapPrototype::Battles, PvEBattles);
  Refers(Maps, &MapPrototype::RewardChests, Chests);
  Refers(Gates, &GatePrototype::VictoryReward, RewardPools);
  Refers(Gates, &GatePrototype::UnharmedReward, RewardPools);
  Refers(Gates, &GatePrototype::TimeLimitReward, RewardPools);
  CheckValues(Maps, &MapPrototype::Template, "is no template", [](const std::string& name) {
    return engine::Resources::Find<engine::SceneObject>("MapPrefabs/" + name);
  });
}

}  // namespace
}  // namespace game
