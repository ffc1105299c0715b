/*
 * Plays the boss feature through its real dialogs against the test server and compares what both
 * sides hold afterwards. Enter opens the dialog by its door, and Fight wins one battle from there
 * and comes back to it; the tests build on these two. Several of them set the server's kept
 * messages directly and then let the client fetch, which is how a new day or a score comes about.
 */
#include "battle.pb.h"
#include "battle/modes/BattleCommands.h"
#include "battle/screen/BattleWinDialog.h"
#include "battle/screen/PausedDialog.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/DamageUtils.h"
#include "battle/sim/unit/UnitInstance.h"
#include "boss.pb.h"
#include "data/RewardPrototype.h"
#include "engine/scene/Battle.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "features/challenges/ChallengeEntry.h"
#include "features/challenges/tests/ChallengeTest.h"
#include "features/somebodylarge/BossBattleActivityKillRewardDialog.h"
#include "features/somebodylarge/BossBattleReadDialog.h"
#include "features/somebodylarge/BossLevelPrototype.h"
#include "features/somebodylarge/BossRankPrototype.h"
#include "features/somebodylarge/PlayerBoss.h"
#include "features/squad/BattleSquad.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskCommands.h"
#include "init.pb.h"
#include "mail.pb.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "rank.pb.h"
#include "server/Tasks.h"
#include "task.pb.h"
#include "testing/ContentTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RankingList.h"
#include "ui/RankingRow.h"
#include "ui/TipDialog.h"

namespace game {
namespace {

struct LargeTest : ChallengeTest {
  LargeTest() {
    MayDiffer.insert({"card"});
    // The inner assignment gives the client the same chapter as the server. The card levels below
    // are raised in the server's message only.
    PlayerOnServer->Kept<Init>().set_curchapterid(PlayerData::Get().CurMaxChapterID = 4);
    for (::Hero& card : *PlayerOnServer->Kept<Init>().mutable_hero()) card.set_herolevel(30);
  }

  BossBattleReadDialog* Enter() {
    FeatureDoor::Enter("BOSS");
    return WaitFor<BossBattleReadDialog>();
  }
  // Must start with the dialog open, and ends there again. That is a new dialog, so pointers into
  // the old one have to be looked up afresh.
  void Fight() {
    Click(engine::World::FindObject("BattleButton"));
    ASSERT_TRUE(
        PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
    // The blow goes in as a command of the running battle. It takes exactly the life he has, so
    // one is enough, and it names the player's tower as attacker, so that the damage is the
    // player's.
    engine::Battle::Current()->Command({engine::Nobody, [] {
                                          const StageManager& stage = *StageManager::Instance();
                                          UnitInstance* large = stage.EnemyArmy->Units().at(0);
                                          DamageUtils::ApplyDamage({.Amount = large->Life(),
                                                                    .Attacker = stage.PlayerArmy->TowerUnit(),
                                                                    .Target = large});
                                        }});
    ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<BattleWinDialog>(); }, 300));
    Play(2);
    DialogManager::FindDialog<BattleWinDialog>()->BTN_BackToMainScreen();
    ASSERT_TRUE(WaitFor<BossBattleReadDialog>());
  }
};

// Goes once through the whole round: a refused start, a win, the next size, and the reward for the
// first.
TEST_F(LargeTest, WhoIsBeatenComesBackLargerAndLeavesSomething) {
  auto* large = Enter();
  EXPECT_EQ(large->Size->Text(), "1");
  EXPECT_FALSE(large->Entry->SweepButton->IsActive());
  auto& squad = BattleSquad::Of({BattleType::Boss}).HeroIDS;
  // A squad of card 3 alone has no tower, so the start must be refused. The whole squad is kept
  // aside and put back before the real fight.
  const auto whole = std::exchange(squad, {3});
  Click(engine::World::FindObject("BattleButton"));
  EXPECT_EQ(engine::World::Find<TipDialog>()->Text(), engine::Language::Text("UI/Formation/Error2"))
      << "there is no tower";
  squad = whole;
  Play(3);
  Fight();
  large = DialogManager::FindDialog<BossBattleReadDialog>();
  EXPECT_EQ(large->Size->Text(), "2");
  EXPECT_EQ(large->Entry->BattlesLeft->Text(), "1 / 2");
  // The first size was beaten to the end, so the day's score is the full BossHp of row 1.
  EXPECT_EQ(PlayerOnServer->Kept<RankInfo>().score(), static_cast<double>(BossLevelDatas[1].BossHp))
      << "Each blow that he took is told.";
  EXPECT_TRUE(large->Entry->SweepButton->IsActive());

  large->OnFirstKills();
  Play(1);
  engine::Ref<engine::SceneObject> claim = engine::World::FindObject("ClaimButton");
  Click(claim);
  Play(1);
  // The server has noted the claim, and the button is gone, so the same reward can't be asked for
  // twice.
  EXPECT_EQ(PlayerOnServer->Kept<BossInfoResponse>().receivelevel_size(), 1);
  EXPECT_FALSE(claim->IsActive());
}

// A sweep skips the battle itself, so this checks that the task is still counted, by the server
// and by the client for itself.
TEST_F(LargeTest, ASweepCountsForTasksOnBothSides) {
  Enter();
  PlayerOnServer->Kept<RankInfo>().set_score(1);
  constexpr int fight = 209;
  server::CountForTasks(*PlayerOnServer, {ETaskType::Login});  // the day's tasks are there
  GetTaskInfoCommand.Fetch();
  BattleSweepResponse token;
  // Give adds the token on the server and writes it into the reply. Handing that reply to
  // RewardManager lets the client own it, too, before it pays for the sweep.
  PlayerOnServer->Give({ItemType, PriceOfSweep.Id, 1}, token);
  RewardManager::HandleRewardList(token.reward(), {.OpenWnd = false});
  Play(1);
  SweepBattle({BattleType::Boss});
  Play(1);
  const auto& tasks = PlayerOnServer->Kept<GetTaskInfoResponse>().taskinfo();
  EXPECT_EQ(std::ranges::find(tasks, fight, &TaskInfo::taskid)->taskvalue(), 1);
  EXPECT_EQ(PlayerData::Get().Record<PlayerTasks>().Tasks.Find(fight)->TaskValue, 1);
}

// Leaving a battle early costs one of the day's two and brings no gold.
TEST_F(LargeTest, ABadStartCantBeThrownAway) {
  Enter();
  // Looks the label up at each call, because the dialog is opened anew after the battle.
  auto battlesLeft = [] { return DialogManager::FindDialog<BossBattleReadDialog>()->Entry->BattlesLeft; };
  ASSERT_EQ(battlesLeft()->Text(), "2 / 2");
  Click(engine::World::FindObject("BattleButton"));
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  Play(1);
  const int64_t gold = PlayerData::Get().GetAmount(PlayerDataKey::Gold);
  PressKey(engine::Key::Escape);
  WaitFor<PausedDialog>()->BTN_BackToMainScreen();
  Answer(&TipManagerDialog::m_RightBtn);
  ASSERT_TRUE(WaitFor<BossBattleReadDialog>());
  EXPECT_EQ(battlesLeft()->Text(), "1 / 2");
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), gold);

  // A game that doesn't tell gains nothing: there were two battles.
  BattleStartRequest again;
  again.set_battletype(::BOSS);
  again.set_chapterid(1);
  const auto& begun = PlayerOnServer->Kept<BattleStartResponse>();
  // A reference into the server's state, so it shows each new start. If the first battle was
  // number 7, attempt 2 makes it 8, and attempt 3 is refused and leaves it at 8.
  for (const int64_t last = begun.instanceid() + 1; int attempt : {2, 3}) {
    StartBattleCommand.Send(again);
    Play(1);
    EXPECT_EQ(begun.instanceid(), last) << "attempt " << attempt;
  }
  EXPECT_EQ(engine::World::Find<TipDialog>()->Text(), engine::Language::Text("Error/49"));
}

TEST_F(LargeTest, ANewDayBringsNewBattlesAndAPrizeForThePlace) {
  Enter();
  PlayerOnServer->Kept<BossInfoResponse>().set_bosscount(2);
  // Anna, who was a little better, won't come again.
  server::Player* const players[] = {&Server.AllPlayers().Add("Anna"), PlayerOnServer};
  // Anna gets 2000000 and the player 1999999, which puts them in places 0 and 1.
  double score = 2e6;
  for (server::Player* player : players) {
    // A reset time long past makes the next fetch begin a new day.
    player->Kept<BossInfoResponse>().set_nextresettime(1);
    player->Kept<RankInfo>().set_score(score--);
  }
  const int letters = PlayerOnServer->Kept<GetAllMailResponse>().mail_size();
  // Only this player asks, yet the day ends for both: Anna's letter is checked below as well.
  GetBossInfoCommand.Fetch();
  Play(2);
  EXPECT_EQ(DialogManager::FindDialog<BossBattleReadDialog>()->Entry->BattlesLeft->Text(), "2 / 2");
  ASSERT_EQ(PlayerOnServer->Kept<GetAllMailResponse>().mail_size(), letters + 1);
  int place = 0;
  for (server::Player* player : players) {
    // The prize is in the newest letter. Its amount is followed from the rank row to the reward
    // row, so the test holds when the tables change.
    const Reward& prize = player->Kept<GetAllMailResponse>().mail().rbegin()->rewardlist().reward(0);
    EXPECT_EQ(prize.rewardcount(),
              RewardDatas[BossRankDatas.At(place++).Reward01[0]].RewardParams[0].RewardNum);
    EXPECT_EQ(player->Kept<RankInfo>().score(), 0) << "it was for that day";
  }
}

TEST_F(LargeTest, WhoComesLastIsNotToldThatHeIsAmongTheBest) {
  auto note = [this](double score) {
    PlayerOnServer->Kept<RankInfo>().set_score(score);
    // With the dialog closed, Enter has to open it again and shows the score just set.
    DialogManager::CloseAll();
    return Enter()->Ranks->Own->Note->Text();
  };
  Enter();  // the day begins
  // With a score of 1 he is last, and a share of 100% would be no praise, so the plain note
  // stands. A million lifts him high enough for a percentage.
  EXPECT_EQ(note(1), "You are on the list");
  EXPECT_EQ(note(1e6), "Among the best 7.7%");
}

TEST_F(ContentTest, Large) {
  Refers(BossLevelDatas, &BossLevelPrototype::Hero, Units);
  Refers(BossLevelDatas, &BossLevelPrototype::Reward01, RewardDatas);
  Refers(BossRankDatas, &BossRankPrototype::Reward01, RewardDatas);
  for (const BossLevelPrototype& boss : BossLevelDatas) {
    const UnitPrototype* unit = FindUnitPrototype(Units.Find(boss.Hero), boss.Stars);
    ASSERT_TRUE(unit) << boss.BossId;
    // The table repeats what the unit's own numbers give. Shown damage is capped by BossHp, so the
    // two may differ by no more than rounding.
    EXPECT_NEAR(static_cast<float>(boss.BossHp), unit->Life(boss.Level), 1) << boss.BossId;
  }
}

}  // namespace
}  // namespace game
