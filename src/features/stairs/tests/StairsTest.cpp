/*
 * Plays the tower challenge through its dialogs against the test server and checks what client and
 * server hold afterwards. The fixture gives the player chapter 3 and opens the stairs at a chosen
 * level; the tests then fight, claim goals, let time run out or look at the ranking. Server
 * records are changed first and Enter then drops the client's copy, so the dialog has to show what
 * the server says. The last test looks only at the tables and their references.
 */
#include "battle.pb.h"
#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/RewardPrototype.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "features/challenges/RaceBattleRankDialog.h"
#include "features/challenges/tests/ChallengeTest.h"
#include "features/mainscreen/MainScreenView.h"
#include "features/profile/OtherPlayerInfoDialog.h"
#include "features/squad/BattleSquad.h"
#include "features/stairs/ClimbingTowerDialog.h"
#include "features/stairs/PlayerTower.h"
#include "features/stairs/TowerChallengeBattlePrototype.h"
#include "features/stairs/TowerChallengeRewardPrototype.h"
#include "features/tutorials/TutorialsManager.h"
#include "features/worldmap/BigMapView.h"
#include "formation.pb.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "mail.pb.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"
#include "server/Arena.h"
#include "server/Players.h"
#include "settings/SavedFormation.h"
#include "settings/SettingUtil.h"
#include "story.pb.h"
#include "testing/ContentTest.h"
#include "tower.pb.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/PlayerIconCell.h"
#include "ui/RankingList.h"
#include "ui/TipDialog.h"
#include "ui/TransitionEffectManager.h"
#include "ui/UILoopTitleGrid.h"

namespace game {
namespace {

class StairsTest : public ChallengeTest {
 protected:
  // Stages 3-1-1 to 3-1-4 must be in the player's data before a test opens the stairs.
  StairsTest() {
    LoadSampleBundle("extra_movie");
    Messages<::StoryInfo> stages;
    for (int number = 1; number <= 4; ++number) *stages.Add() = AddStage({3, 1, number}, false);
    PlayerData::Get().UpdateLevelInfo(stages);
    // The inner assignment sets the client's chapter, and its result goes on to the server's
    // record, so both hold 3.
    PlayerOnServer->Kept<Init>().set_curchapterid(PlayerData::Get().CurMaxChapterID = 3);
  }

  // Sets the server's level on each call, but the start time only while it is 0. A test that wants
  // an old start must therefore set it before it calls this.
  ClimbingTowerDialog* Enter(int level = 1) {
    auto& kept = PlayerOnServer->Kept<TowerInfoResponse>();
    kept.set_level(level);
    if (kept.starttime() == 0) kept.set_starttime(TimeUtils::GetTimeMS());
    // With the old copy gone, a second Enter in the same test can't show the level of the first.
    PlayerData::Get().Record<PlayerTower>().TowerActivityData = nullptr;
    FeatureDoor::Enter("TOWER");
    return WaitFor<ClimbingTowerDialog>();
  }
  // Reads the client's copy, not the server's. Enter sets that pointer to null, so call this only
  // once the data has come back.
  static int Level() { return PlayerData::Get().Record<PlayerTower>().TowerActivityData->level(); }
  // Gives the names in child order, so an index in the result is the index of the floor's node
  // under the host.
  static std::vector<std::string> Floors(const ClimbingTowerDialog& stairs) {
    std::vector<std::string> names;
    for (int i = 0; i < stairs.Floors->Host()->ChildCount(); ++i)
      names.push_back(
          stairs.Floors->Host()->Child(i)->Find("Inside/Tag/Name")->Get<engine::ui::Label>()->Text());
    return names;
  }
};

TEST_F(StairsTest, ThreeFloorsLeadToTheFirstGoal) {
  GameStateManager::SwitchToState<BigMapState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("big_map"); }));
  Play(3);
  Enter();
  // The level is checked before each fight, so a victory that didn't count fails at the next
  // floor. After the loop the player stands on level 4.
  for (int floor = 1; floor <= 3; ++floor) {
    ASSERT_EQ(Level(), floor);
    Win(engine::World::FindObject("Battle"));
    ASSERT_TRUE(WaitFor<ClimbingTowerDialog>());
    EXPECT_TRUE(IsIn("big_map")) << "from where the player went there";
  }
  EXPECT_EQ(PlayerOnServer->Kept<BattleStartResponse>().costlist().cost(0).costcount(), 6);

  auto* stairs = DialogManager::FindDialog<ClimbingTowerDialog>();
  ASSERT_TRUE(stairs->Claim->IsActive());
  Click(stairs->Claim);
  Play(1);
  EXPECT_EQ(PlayerOnServer->Kept<TowerInfoResponse>().receiveid_size(), 1);
  EXPECT_FALSE(stairs->Claim->IsActive()) << "The next goal is farther up.";
}

// A tower battle as CurBattleId makes the map lead the player back to the stairs. In the first
// round the client still has its tower data, in the second it must be loaded first. In both, the
// tutorial has to keep silent until the dialog is closed.
TEST_F(StairsTest, NobodySpeaksOfTheMapToWhoIsLedBack) {
  constexpr int longWay = 16;
  for (bool areStairsKnown : {true, false}) {
    GameStateManager::SwitchToState<MainScreenState>();
    ASSERT_TRUE(PlayUntil([] { return IsIn("home_screen"); }));
    Enter()->CloseDialog();
    if (!areStairsKnown) PlayerData::Get().Record<PlayerTower>().TowerActivityData = nullptr;
    // Written in each round, so that the second starts from the same value whatever the talk in
    // the first has stored.
    SettingUtil::SetPlayerInt(EPlayerSettingKey::KnownTutorial, 0, longWay);
    PlayerData::Get().CurBattleId = {BattleType::Tower, 1};
    TransitionEffectManager::ChangeState<BigMapState>();
    // Stops at whichever comes first, the dialog or the speech, so that the next check can tell
    // which it was.
    EXPECT_TRUE(PlayUntil([] { return DialogManager::CurrentDialog() || TutorialsManager::IsSpeaking(); }));
    EXPECT_FALSE(TutorialsManager::IsSpeaking());
    WaitFor<ClimbingTowerDialog>()->CloseDialog();
    EXPECT_TRUE(PlayUntil(&TutorialsManager::IsSpeaking, 5)) << "now he sees the map";
  }
}

// Hero 9 joins the saved tower squad and is then removed from server and client, while the saved
// formation still names him. The player must be told, and must still be able to win with the two
// that are left.
TEST_F(StairsTest, WhoLeftTheSquadIsMissedBeforeTheBattle) {
  constexpr int64_t tower = 1, hero = 2, soldier = 9;
  ::Hero card = PlayerOnServer->FindHero(3);
  // A copy of hero 3 under another uuid counts as a hero of its own, so removing it later leaves
  // hero 3 alone.
  card.set_uuid(soldier);
  *PlayerOnServer->Kept<Init>().add_hero() = card;
  PlayerData::Get().UpdateHero(card);
  SavedFormation(EPlayerSettingKey::Tower).Save(tower, hero, {soldier});
  // A place in the saved tower squad doesn't occupy a hero. This has to be asked before the
  // removal, while GetPlayerHero still finds him.
  EXPECT_EQ(PlayerData::Get().GetPlayerHero(soldier)->GetHeroOccupyType(), HeroOccupyType::None)
      << "he may go home";
  PlayerOnServer->RemoveHero(soldier);
  PlayerData::Get().DeleteHarbinger(soldier);
  Enter();
  Click(engine::World::FindObject("Battle"));
  EXPECT_EQ(engine::World::Find<TipDialog>()->Text(), engine::Language::Text("Battle/Ready/SomebodyLeft"));
  // The missing one is dropped and the others keep their order: {1, 2, 9} becomes {1, 2}.
  EXPECT_EQ(BattleSquad::Of({BattleType::Tower, 1}).HeroIDS, (std::vector{tower, hero}));
  DialogManager::FindDialog<BattleReadyDialog>()->OnPlayBtnClick();
  WinBattle();
  EXPECT_EQ(Level(), 2);
}

// One lost fight lowers the enemy's level by 2. The preview and the real battle must agree on
// that, and a victory sets the count of failures back to 0.
TEST_F(StairsTest, WhoeverHasBeatenThePlayerIsWeakerUntilHeWins) {
  auto& kept = PlayerOnServer->Kept<TowerInfoResponse>();
  kept.set_failcount(1);
  Enter();
  const BattleId floor{BattleType::Tower, 1};
  const int shown = BattleMode::Of(floor.Type).Enemies(floor).front()->Level;
  // With 10 in the table, for example, 8 must be shown after one failure.
  EXPECT_EQ(shown, TowerChallengeBattleDatas[1].BattleLevel[0] - 2);
  StartBattle(floor, {1, 2, 3});
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  // The army in the running battle is asked as well, so a level lowered in the preview alone would
  // fail here.
  EXPECT_EQ(StageManager::Instance()->EnemyArmy->UnitLevel(0), shown);
  WinBattle();
  EXPECT_EQ(kept.level(), 2);
  EXPECT_EQ(kept.failcount(), 0);
}

// Tries both sides of the border: TopFloor() still shows the tower, one level more shows the
// cellar. The last case lies one past the number of rows, where no battle is left to offer.
TEST_F(StairsTest, TheCellarBeginsBelowTheTopFloor) {
  auto* stairs = Enter(PlayerTower::TopFloor());
  EXPECT_TRUE(stairs->Tower->Host()->IsActive());
  stairs->CloseDialog();
  stairs = Enter(PlayerTower::TopFloor() + 1);
  EXPECT_TRUE(stairs->Cellar->Host()->IsActive());
  // Names start again at 1 in the cellar, and index 0 belongs to the empty floor above.
  EXPECT_EQ(Floors(*stairs)[1], "Floor 1") << "below an empty floor";
  stairs->CloseDialog();
  stairs = Enter(TowerChallengeBattleDatas.Size() + 1);
  EXPECT_FALSE(engine::World::FindObject("Battle")) << "All are won.";
}

// The first goal was reached but its time ran out before it was claimed, so it comes by mail. The
// second is reached after its time, and no further letter may come.
TEST_F(StairsTest, AGoalWaitsForItsTimeOnly) {
  const TowerChallengeRewardPrototype& first = TowerChallengeRewardDatas.At(0);
  auto& kept = PlayerOnServer->Kept<TowerInfoResponse>();
  // Puts the start exactly LimitTime seconds back: 3600 becomes 3,600,000 ms. Widening comes
  // before the multiplication, as an int would overflow beyond about 24 days.
  kept.set_starttime(TimeUtils::GetTimeMS() - int64_t{first.LimitTime} * 1000);
  auto* stairs = Enter(first.RequiredFloor + 1);
  EXPECT_FALSE(stairs->Claim->IsActive()) << "The second goal is shown.";

  constexpr int leftOnTheStairs = 22;
  const auto& letters = PlayerOnServer->Kept<GetAllMailResponse>().mail();
  // Demands exactly one such letter, so a duplicate fails as well. The list is held by reference,
  // so letters that arrive later are seen.
  auto isThere = [&] { return std::ranges::count(letters, leftOnTheStairs, &PlayerMail::mailid) == 1; };
  EXPECT_TRUE(PlayUntil(isThere)) << "It was reached in time.";

  // The next one is reached too late.
  const TowerChallengeRewardPrototype& second = TowerChallengeRewardDatas.At(1);
  // The level equals the required floor, so that floor is not yet won; it falls only in the battle
  // below, when the time is already over.
  kept.set_starttime(TimeUtils::GetTimeMS() - int64_t{second.LimitTime} * 1000);
  kept.set_level(second.RequiredFloor);
  StartBattle({BattleType::Tower, second.RequiredFloor}, {1, 2, 3});
  WinBattle();
  EXPECT_EQ(kept.level(), second.RequiredFloor + 1);
  // Gives a wrong second letter time to arrive before they are counted again.
  Play(10);
  EXPECT_TRUE(isThere());
}

// Gives the first climber in the ranking a tower squad of one hero, which his profile must show.
// Once that hero is gone, SquadOf must answer with a larger squad instead of the saved one.
TEST_F(StairsTest, TheRankingShowsWithWhomSomebodyHasClimbed) {
  Enter()->OnRanks();
  auto* ranks = WaitFor<RaceBattleRankDialog>();
  auto* first = ranks->Ranks->Grid->Host()->Child(0)->GetInTree<PlayerIconCell>();
  // The pointer is used unchecked, so whoever stands in the ranking must also be among the
  // server's players.
  server::Player& climber = *PlayerOnServer->Everybody.FindByUid(first->PlayerUuid());
  HeroFormation& squad = *climber.Kept<GetFormationResponse>().add_formation();
  squad.set_index(TOWER_FORMATION);
  squad.add_herouuid(climber.Kept<Init>().hero(0).uuid());
  first->OnClick();
  EXPECT_EQ(WaitFor<OtherPlayerInfoDialog>()->Squad->ChildCount(), 1);
  EXPECT_EQ(server::SquadOf(climber, TOWER_FORMATION).size(), 1);
  climber.RemoveHero(squad.herouuid(0));
  EXPECT_GT(server::SquadOf(climber, TOWER_FORMATION).size(), 1)
      << "nobody duels with a squad without a tower";
}

TEST_F(ContentTest, Stairs) {
  Refers(TowerChallengeBattleDatas, &TowerChallengeBattlePrototype::Battle, PvEBattles);
  Refers(TowerChallengeBattleDatas, &TowerChallengeBattlePrototype::Rewards, RewardDatas);
  Refers(TowerChallengeRewardDatas, &TowerChallengeRewardPrototype::Rewards, RewardDatas);
}

}  // namespace
}  // namespace game
