/*
 * Plays the house rules through the real dialog and commands against a test server. A test usually
 * changes the server's FunnyInfoResponse, lets the client fetch it or fight a battle, and then
 * looks at the server's record, the dialog or the red point. Changes on the server stay unseen by
 * the client until a reply brings them, which is why the order of setting, fetching and waiting
 * matters. The last test needs no player and only checks how the design tables refer to each
 * other.
 */
#include "battle.pb.h"
#include "battle/modes/BattleCommands.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/RewardPrototype.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/challenges/tests/ChallengeTest.h"
#include "features/houserules/FunnyBattleDialog.h"
#include "features/houserules/FunnyChallengeBattlePrototype.h"
#include "features/houserules/FunnyChallengePrototype.h"
#include "features/houserules/FunnyTaskPrototype.h"
#include "features/houserules/PlayerFunny.h"
#include "funny.pb.h"
#include "init.pb.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardManager.h"
#include "testing/ContentTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"

namespace game {
namespace {

struct RulesTest : ChallengeTest {
  // One chained assignment gives the client and the server's record the same chapter, so that they
  // agree from the start.
  RulesTest() { PlayerOnServer->Kept<Init>().set_curchapterid(PlayerData::Get().CurMaxChapterID = 4); }

  FunnyBattleDialog* Enter() {
    FeatureDoor::Enter("LOCKED_POWER");
    return WaitFor<FunnyBattleDialog>();
  }
  // This is a reference into the server's own record. Writing to it changes what the server will
  // judge and send, not what the client holds in PlayerFunny.
  FunnyInfoResponse& Today() { return PlayerOnServer->Kept<FunnyInfoResponse>(); }
  // The dialog is looked up at every call, so this also works after a battle has brought up a new
  // one. Places count from 0, while the taskindex of a request counts from 1.
  static engine::SceneObject* Wish(int place) {
    return DialogManager::FindDialog<FunnyBattleDialog>()->Wishes->Host()->Child(place);
  }
};

TEST_F(RulesTest, AVictoryOpensTheNextLevelAndMayBeWhatSomebodyWished) {
  Enter();
  constexpr int winWithinTwoMinutes = 2;
  // The server has to have this wish before the battle, since it decides from its own record what
  // the victory fulfils.
  Today().mutable_funnytask(0)->set_taskid(winWithinTwoMinutes);
  // Every hero joins the formation of exactly this battle, level 1 of the current rule; the
  // formation is found by the whole BattleId.
  for (const auto& [uuid, card] : PlayerData::Get().HeroDic())
    PlayerData::Get().ModeFormation({BattleType::Funny, 1, Today().funnyid()})->HeroIDS.push_back(uuid);
  Win(engine::World::FindObject("BattleButton"));
  ASSERT_TRUE(WaitFor<FunnyBattleDialog>());
  // The victory at level 1 moves curlevel from 1 to 2 and pays level 1 at once, so rewardlevel
  // trails by one, the gap at which the red point stays dark.
  EXPECT_EQ(Today().curlevel(), 2);
  EXPECT_EQ(Today().rewardlevel(), 1);
  EXPECT_TRUE(Today().isreceiveparticipate() && Today().isreceivewinreward());
  // One of the day's three battles is spent, so 3 - 1 = 2 are left.
  EXPECT_EQ(DialogManager::FindDialog<FunnyBattleDialog>()->BattlesLeft->Text(), "2 / 3");
  EXPECT_FALSE(engine::World::FindObject("SweepButton")) << "The next level has yet to be won.";

  Click(Wish(0)->Find("ClaimButton"));
  Play(1);
  EXPECT_TRUE(Today().funnytask(0).isreward());
  EXPECT_TRUE(Wish(0)->Find("Check")->IsActive());
}

TEST_F(RulesTest, TwoVictoriesMayBeSweeps) {
  Enter();
  constexpr int winTwice = 6;
  Today().mutable_funnytask(0)->set_taskid(winTwice);
  // With level 2 as the current one, level 1 counts as won and can be swept. The client learns of
  // it only by the fetch that follows.
  Today().set_curlevel(2);
  GetFunnyInfoCommand.Fetch();
  BattleSweepResponse tokens;
  // The server books two sweep tokens, one for each round below, and the same reply is then handed
  // to the client so that both hold the same number.
  PlayerOnServer->Give({ItemType, PriceOfSweep.Id, 2}, tokens);
  RewardManager::HandleRewardList(tokens.reward(), {.OpenWnd = false});
  // The first sweep must leave the wish open, and the second must fulfil it.
  for (bool hasComeTrue : {false, true}) {
    PlayUntil(&HasSettled);
    SweepBattle({BattleType::Funny, 1, Today().funnyid()});
    PlayUntil(&HasSettled);
    EXPECT_EQ(Today().funnytask(0).isfinish(), hasComeTrue);
  }
}

TEST_F(RulesTest, AllButTheFirstWishCanBeSwapped) {
  Enter();
  EXPECT_FALSE(Wish(0)->Find("SwapButton")->IsActive());
  const int before = Today().funnytask(1).taskid();
  const Price price = Price::Rising("RefreshFunnyTask", 0);
  // Owned() is asked again after the swap, so the earlier amount has to be kept here to compare
  // with.
  const int64_t owned = price.Owned();
  Click(Wish(1)->Find("SwapButton"));
  // The swap costs something, so a dialog asks first; its right button agrees.
  Answer(&TipManagerDialog::m_RightBtn);
  Play(1);
  EXPECT_NE(Today().funnytask(1).taskid(), before);
  EXPECT_EQ(price.Owned(), owned - price.Amount);
}

TEST_F(RulesTest, AnotherWishCanStillComeTrue) {
  MayDiffer.insert({"House Rules"});
  Enter();
  constexpr int afterThis = 5, winTwice = 6;
  // The places 0, 1 and 2 get the ids 3, 4 and 5, which puts afterThis in the third place.
  for (int i = 0; i < 3; ++i) Today().mutable_funnytask(i)->set_taskid(3 + i);
  // Two victories in two battles are on record before the swap, so a wish for two victories is
  // fulfilled the moment it arrives.
  Today().set_wincount(2);
  Today().set_battlecount(2);
  ASSERT_EQ(Today().funnytask(2).taskid(), afterThis);
  ResetFunnyTaskRequest third;
  // The request counts from 1: index 3 is funnytask(2).
  third.set_taskindex(3);
  ReSetFunnyTaskCommand.Send(third);
  PlayUntil(&HasSettled);
  EXPECT_EQ(Today().funnytask(2).taskid(), winTwice);
  EXPECT_TRUE(Today().funnytask(2).isfinish()) << "he has won twice already";

  EXPECT_TRUE(Wish(1)->Find("SwapButton")->IsActive());
  // After two battles one was left and the swap was still offered. The third uses up the day, so a
  // new wish would have no battle left to come true in.
  Today().set_battlecount(3);
  GetFunnyInfoCommand.Fetch();
  Play(1);
  EXPECT_FALSE(Wish(1)->Find("SwapButton")->IsActive()) << "it could only come true today";
}

// The present for taking part comes at the end of a battle. Who has left one gets it with the next.
TEST_F(RulesTest, WhatIsStillToComeIsMarked) {
  MayDiffer.insert({"House Rules"});
  auto isMarked = [] { return RedPointSystem::Holds(RedPointFunctionBranch::IsHasFunnyBattleReward); };
  Enter();
  EXPECT_FALSE(isMarked());
  // A battle is counted but the present for taking part has not been given, which is enough for
  // the mark.
  Today().set_battlecount(1);
  GetFunnyInfoCommand.Fetch();
  Play(1);
  EXPECT_TRUE(isMarked());
  // There is no next one today.
  Today().set_battlecount(2);
  BattleEndRequest left;
  left.set_battletype(::FUNNY);
  // The reply's instance id is written into the request captured by reference, so the test must
  // wait for the reply before it sends that request. Ending the battle without reporting a victory
  // still brings the present.
  StartBattleCommand.Send(BattleId{BattleType::Funny, 1, Today().funnyid()}.To<BattleStartRequest>(),
                          {Nobody, [&](const auto& reply) { left.set_instanceid(reply.instanceid()); }});
  PlayUntil(&HasSettled);
  EndBattleCommand.Send(left);
  PlayUntil(&HasSettled);
  EXPECT_TRUE(Today().isreceiveparticipate());
  EXPECT_FALSE(isMarked());
}

// While his window was open, the next week has begun.
TEST_F(RulesTest, ThePlayerMeetsThoseWhomHeHasSeen) {
  Enter();
  // This picks the following rule and wraps round at the end: of 5 rules, 2 leads to 3 and 5 leads
  // to 5 % 5 + 1 = 1. It relies on ids that run from 1 without gaps.
  const int rule = Today().funnyid() % FunnyChallengeDatas.Size() + 1;
  const auto request = BattleId{BattleType::Funny, 1, rule}.To<BattleStartRequest>();
  int level = 0;
  // The request names a rule other than the server's current one, and the enemies must come from
  // the rule that was asked for.
  StartBattleCommand.Send(request, {Nobody, [&](const auto& reply) { level = reply.monster(0).level(); }});
  PlayUntil(&HasSettled);
  EXPECT_EQ(level, FinFunnyChallengeBattlePrototype(rule, 1)->BattleLevel);
}

// The rule of a former week comes again. Its levels are closed, but its first rewards were given.
TEST_F(RulesTest, FirstRewardsComeOnce) {
  MayDiffer.insert({"House Rules"});
  Enter();
  auto& rules = PlayerData::Get().Record<PlayerFunny>();
  // This sets the client's record directly, without the server: rewardlevel is ahead of curlevel,
  // as when a rule returns.
  rules.FunnyActivityData->set_rewardlevel(3);
  EXPECT_TRUE(rules.IsFunnyLevelPaid(3));
  EXPECT_FALSE(rules.IsFunnyLevelPaid(4));
}

// Each line checks that the values in one column are found as rows of the table they refer to, so
// that a mistyped id fails here and not in play.
TEST_F(ContentTest, Rules) {
  Refers(FunnyChallengeBattleDatas, &FunnyChallengeBattlePrototype::Battle, PvEBattles);
  Refers(FunnyChallengeBattleDatas, &FunnyChallengeBattlePrototype::FirstKillReward, RewardDatas);
  Refers(FunnyChallengeBattleDatas, &FunnyChallengeBattlePrototype::BattleReward, RewardDatas);
  Refers(FunnyChallengeDatas, &FunnyChallengePrototype::TaskPool, FunnyTaskBattleDatas);
  Refers(FunnyTaskBattleDatas, &FunnyTaskPrototype::Rewards, RewardDatas);
}

}  // namespace
}  // namespace game
