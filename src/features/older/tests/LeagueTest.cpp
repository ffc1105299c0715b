/*
 * Plays through the league, from the search for an opponent to the chest at the end of the week,
 * partly in real dialogs and battles, partly on bare records. The tests call the methods behind
 * the buttons and then wait with Play or PlayUntil, because the next dialog or the battle comes
 * some time later. Much of what they check sits in PvPTracking, which is also sent through JSON
 * and back to see that a saved game keeps it.
 */
#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/io/Json.h"
#include "engine/scene/World.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/league/DivisionPrototype.h"
#include "features/older/league/DivisionTierPrototype.h"
#include "features/older/league/FakePvPArmy.h"
#include "features/older/league/LeagueResults.h"
#include "features/older/league/PvPBattlePreviewDialog.h"
#include "features/older/league/PvPBattlePrototype.h"
#include "features/older/league/PvPBattles.h"
#include "features/older/league/PvPLoseDialog.h"
#include "features/older/league/PvPScore.h"
#include "features/older/league/PvPTracking.h"
#include "features/older/league/SearchingOpponentDialog.h"
#include "features/older/league/SeasonPrototype.h"
#include "features/older/league/WeeklyReset.h"
#include "foundation/TimeUtils.h"
#include "foundation/older/OlderUtils.h"
#include "model/PlayerData.h"
#include "net/SessionManager.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"

namespace game {
namespace {

class LeagueTest : public MainScreenTest {};

// Fetches the record anew at each call, so that a lambda handed to PlayUntil sees its present
// state.
PvPTracking& Tracking() {
  return PlayerData::Get().Record<PvPTracking>();
}

TEST_F(LeagueTest, ThePlayerFindsAnOpponentLooksForAnotherOneAndMeetsHim) {
  DialogManager::PopDialog<SearchingOpponentDialog>();
  // Serves both as the condition to wait for and as the way to the dialog: it returns a pointer,
  // which is null until the preview is there.
  auto isFound = [] { return DialogManager::FindDialog<PvPBattlePreviewDialog>(); };
  ASSERT_TRUE(PlayUntil(isFound));
  Play(1);
  ASSERT_TRUE(Tracking().SavedBattle);
  // These are pointers to prototypes, so equality means that the JSON led back to the very same
  // row and not to a copy.
  EXPECT_EQ(PvPTracking::FromJson(Tracking().ToJson()).SavedBattle, Tracking().SavedBattle);

  isFound()->ShowSkipBattle();
  DialogManager::FindDialog<TipManagerDialog>()->OnSure();
  Play(1);
  // Once the player confirms, the opponent is dropped and the price index stands at 1. The search
  // then has to fill SavedBattle again without further help.
  EXPECT_FALSE(Tracking().SavedBattle);
  EXPECT_EQ(Tracking().SkipCostIndex, 1);
  ASSERT_TRUE(PlayUntil([] { return Tracking().SavedBattle; }));
  Play(1);

  // Kept aside because the record forgets the opponent as soon as the battle runs. The skip index
  // goes back to 0 at the same moment.
  const PvPBattlePrototype* opponent = Tracking().SavedBattle;
  isFound()->PlayBattle();
  Play(1);
  DialogManager::FindDialog<BattleReadyDialog>()->OnPlayBtnClick();
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  EXPECT_EQ(&StageManager::FindBattle()->Prototype, opponent);
  EXPECT_FALSE(Tracking().SavedBattle);
  EXPECT_EQ(Tracking().SkipCostIndex, 0);
  StageManager& stage = *StageManager::Instance();
  stage.KillTower(stage.EnemyArmy.Get());
  ASSERT_TRUE(PlayUntil([] { return Tracking().WinStreak == 1; }));
  EXPECT_GT(Tracking().PointsOfWeek(), 0);
}

TEST_F(LeagueTest, WhoLosesLearnsHowFarHeCame) {
  // Goes straight to the first battle of the table without a search, as it doesn't matter here who
  // the opponent is.
  DialogManager::PopDialog<BattleReadyDialog>()->OnInit(IdOf(PvPBattles.At(0)));
  Play(1);
  DialogManager::FindDialog<BattleReadyDialog>()->OnPlayBtnClick();
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  Play(1);
  EXPECT_TRUE(engine::World::FindObject("TimeBonus"));
  StageManager& stage = *StageManager::Instance();
  stage.KillTower(stage.PlayerArmy.Get());
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<PvPLoseDialog>(); }));
}

TEST_F(LeagueTest, WithoutTheServerNobodyKnowsHowLongTheWeekLasts) {
  GameConfig::Change().Leagues.MinPlayerLevel = 1;
  DialogManager::PopDialog<SearchingOpponentDialog>();
  // Also false while there is no timer at all, so waiting for a label covers the time before the
  // dialog has come up.
  auto isShown = [](const char* part) {
    auto* week = engine::World::Find<WeeklyTimer>();
    return week && week->Host()->Find(part)->IsActive();
  };
  ASSERT_TRUE(PlayUntil([&] { return isShown("TimerLabel"); }));
  Server.Disconnect();
  ASSERT_TRUE(PlayUntil([] { return SessionManager::Instance()->IsReconnecting(); }));
  engine::World::Find<WeeklyTimer>()->Refresh();  // it looks once a second, and the line may be back by then
  EXPECT_TRUE(isShown("Offline"));
  EXPECT_FALSE(isShown("TimerLabel"));
  // Nothing here asks for a new connection: the session has to come back by itself for the time to
  // return.
  EXPECT_TRUE(PlayUntil([&] { return isShown("TimerLabel"); }));
}

TEST_F(LeagueTest, WhoWinsMeetsStrongerOnes) {
  PvPTracking tracking;
  // Seven wins leave a streak of 5, so the count stops there. The loss further down takes it to 0,
  // not to 4.
  for (int i = 0; i < 7; ++i) tracking.UpdateWinStreak(true);
  EXPECT_EQ(tracking.WinStreak, 5);
  EXPECT_GT(tracking.SmartDifficulty(), 0.9f);
  const auto saved = PvPTracking::FromJson(tracking.ToJson());
  EXPECT_EQ(saved.SmartDifficulty(), tracking.SmartDifficulty());
  EXPECT_EQ(saved.LastWinTime, tracking.LastWinTime);
  tracking.UpdateWinStreak(false);
  EXPECT_EQ(tracking.WinStreak, 0);
  EXPECT_LT(tracking.SmartDifficulty(), 0.8f);
  // A difficulty set in the configuration replaces the computed one, hence exactly 0.5 whatever
  // the streak.
  GameConfig::Change().PvpOverrideDifficulty = 0.5f;
  EXPECT_EQ(tracking.SmartDifficulty(), 0.5f);
}

// At time 0 a base of 250 is worth ten times as much, at 149 just itself, and at 151 nothing. With
// half a tower at 75 it yields 750, three times the base. A negative base gives 0, not a debt.
TEST_F(LeagueTest, PointsMeltWithTimeAndWithTheTower) {
  EXPECT_EQ(PvPScore::CalcFinalScore(250, 0, 1), 2500);
  EXPECT_EQ(PvPScore::CalcFinalScore(250, 75, 0.5f), 750);
  EXPECT_EQ(PvPScore::CalcFinalScore(250, 149, 1), 250);
  EXPECT_EQ(PvPScore::CalcFinalScore(250, 151, 1), 0);
  EXPECT_EQ(PvPScore::CalcFinalScore(-250, 0, 1), 0);
}

TEST_F(LeagueTest, AnArmyIsDrawnFromWhoeverFits) {
  GameConfig::Change().Races.EnabledRaces = {"human"};
  // Absent::Go drops the rows that aren't listed, so these six are the whole choice. One tower and
  // one hero leave no doubt about those places; warden_red has warden as its base unit, so the two
  // compete for a single place.
  Units.Read(R"({"td_unit_data": [
    {"id": "keep", "baseUnit": "", "unitType": "Tower", "unitRole": "Tank", "baseSpawnCost": 0,
     "race": "human", "pvpFakeArmyWeight": 1},
    {"id": "oda", "baseUnit": "", "unitType": "Hero", "unitRole": "Tank", "baseSpawnCost": 0,
     "race": "human", "pvpFakeArmyWeight": 1},
    {"id": "warden", "baseUnit": "", "unitType": "Unit", "unitRole": "Tank", "baseSpawnCost": 150,
     "race": "human", "pvpFakeArmyWeight": 1},
    {"id": "warden_red", "baseUnit": "warden", "unitType": "Unit", "unitRole": "Tank", "baseSpawnCost": 150,
     "race": "human", "pvpFakeArmyWeight": 1},
    {"id": "slinger", "baseUnit": "", "unitType": "Unit", "unitRole": "DPS", "baseSpawnCost": 200,
     "race": "human", "pvpFakeArmyWeight": 1},
    {"id": "giant", "baseUnit": "", "unitType": "Unit", "unitRole": "Tank", "baseSpawnCost": 1000,
     "race": "human", "pvpFakeArmyWeight": 1}]})",
             AnyTable::Absent::Go);
  // One draw could come out right by luck, so there are fifty.
  for (int i = 0; i < 50; ++i) {
    const ArmyPrototype army = GenerateFakePvPArmy(10, 0, {});
    EXPECT_EQ(army.TowerUnit, "keep");
    EXPECT_EQ(army.HeroUnit, "oda");
    EXPECT_EQ(std::ranges::count(army.Units, "slinger"), 1);
    EXPECT_EQ(std::ranges::count(army.Units, "warden") + std::ranges::count(army.Units, "warden_red"), 1);
    // Places for which nobody was found stay in the list under an empty name.
    EXPECT_EQ(std::ranges::count(army.Units, ""), 2);
    // The 10 passed in is the highest level, and a unit may be up to two below it.
    for (int level : army.UnitLevels) EXPECT_TRUE(level >= 8 && level <= 10) << level;
  }
}

TEST_F(LeagueTest, AWeekBringsItsChestAndASeasonGoesOverNewYear) {
  // The results come first, and the chest must wait until they are closed.
  DialogManager::PopDialog<WeeklyResetAnimController>()->OnInit(DivisionTiers["silver_01_01"], {});
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<DailyResultsDialog>(); }));
  Play(1);
  DialogManager::FindDialog<DailyResultsDialog>()->OnBackPressed();
  Play(1);
  EXPECT_EQ(DialogManager::CurrentDialog(), DialogManager::FindDialog<RewardChestOpenDialog>());
  EXPECT_EQ(DivisionTiers["silver_01_01"].DivisionAfter()->Id, "gold2");

  // February and December must both be winter, which therefore runs on into the next year; March
  // shows that it ends in between.
  for (const auto& [month, season] : {std::pair(2, "winter"), {3, "spring"}, {12, "winter"}}) {
    TimeUtils::SetServerTimeMS(OlderTimeUtils::GetTimestampMS({2027, month, 5, engine::DateKind::Utc}));
    EXPECT_EQ(FindCurrentSeason()->Id, season);
  }
  // The week has to end on a Monday, day 1, though the clock still stands where the last pass of
  // the loop left it.
  const auto monday = TimeUtils::GetDateTimeByStamp(PvPTracking::EndOfWeek());
  EXPECT_EQ(monday.DayOfWeek(), 1);
}

// A new division needs a name and an icon, and a new season a name, or this fails.
TEST_F(ContentTest, League) {
  HasText(LeagueDivisions, &DivisionPrototype::LocKey);
  HasPicture(LeagueDivisions, &DivisionPrototype::Icon);
  HasText(Seasons, &SeasonPrototype::Lockey);
}

}  // namespace
}  // namespace game
