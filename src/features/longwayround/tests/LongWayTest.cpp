#include "battle.pb.h"
#include "battle/screen/BattleWinDialog.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/BattleCheat.h"
#include "battle/sim/driver/StageManager.h"
#include "data/RewardPrototype.h"
#include "endless.pb.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "features/challenges/ChallengeEntry.h"
#include "features/challenges/tests/ChallengeTest.h"
#include "features/longwayround/EndLessBattleReadyDialog.h"
#include "features/longwayround/EndLessModePrototype.h"
#include "features/longwayround/EndLessModeRankPrototype.h"
#include "features/longwayround/EndLessModeRewardPrototype.h"
#include "features/longwayround/PlayerEndless.h"
#include "features/oldmaps/MapTracking.h"
#include "features/tickets/BuySkipDialog.h"
#include "init.pb.h"
#include "mail.pb.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "testing/ContentTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {
namespace {

struct LongWayTest : ChallengeTest {
  LongWayTest() {
    MayDiffer.insert({"card"});
    PlayerOnServer->Kept<Init>().set_curchapterid(PlayerData::Get().CurMaxChapterID = 4);
    for (::Hero& card : *PlayerOnServer->Kept<Init>().mutable_hero()) card.set_herolevel(30);
  }
  EndLessBattleReadyDialog* Enter() {
    FeatureDoor::Enter("ENDLESS");
    return WaitFor<EndLessBattleReadyDialog>();
  }
  EndlessInfo& Today() { return PlayerOnServer->Kept<EndlessInfo>(); }
};

TEST_F(LongWayTest, WhoHoldsOutIsPaidByTheWay) {
  PlayerData::Get().Record<MapTracking>().Cards.Battle = &*PvEBattles.begin();  // of an old map
  Enter();
  Click(engine::World::FindObject("BattleButton"));
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  EXPECT_FALSE(StageManager::Instance()->EnemyArmy->TowerUnit());
  StageManager::Instance()->Cheat(BattleCheat::HoldTowers);
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<BattleWinDialog>(); }, 300));
  EXPECT_EQ(StageManager::Instance()->CurWave, EndLessModeDatas[1].TotalWaves);
  Play(2);
  EXPECT_EQ(DialogManager::FindDialog<BattleWinDialog>()->NothingWon->Term, "Battle/Win/Counted");
  DialogManager::FindDialog<BattleWinDialog>()->BTN_BackToMainScreen();
  auto* way = WaitFor<EndLessBattleReadyDialog>();
  ASSERT_GT(Today().maxscore(), 2000) << "for the time alone";
  EXPECT_EQ(way->Entry->BattlesLeft->Text(), "1 / 2");
  Click(way->ClaimAll);
  Play(1);
  EXPECT_GE(Today().rewardid_size(), 4);
  EXPECT_FALSE(way->ClaimAll->IsActive());
}

// For a ferry token the player is as far as on the best day of the week.
TEST_F(LongWayTest, ASweepLeadsAsFarAsTheBestDayOfTheWeek) {
  Enter();
  Today().set_weekmaxscore(1600);
  GetEndLessInfoCommand.Fetch();
  Play(1);
  Click(engine::World::FindObject("SweepButton"));  // without a token
  Play(1);
  EXPECT_EQ(Today().battlecount(), 0);
  auto* offer = DialogManager::FindDialog<BuySkipDialog>();
  ASSERT_TRUE(offer);
  offer->CloseDialog();
  Play(1);

  constexpr int item = 2, ferryToken = 2001;
  ::BattleEndResponse gift;
  PlayerOnServer->Give({item, ferryToken, 1}, gift);
  RewardManager::HandleRewardList(gift.reward(), {.OpenWnd = false});
  Click(engine::World::FindObject("SweepButton"));
  Play(1);
  EXPECT_EQ(Today().battlecount(), 1);
  EXPECT_EQ(Today().maxscore(), 1600);
  EXPECT_FALSE(engine::World::FindObject("SweepButton")) << "It would lead nowhere.";
}

TEST_F(LongWayTest, WhatLiesByTheWayIsSentOnTheNextDay) {
  Enter();
  Today().set_maxscore(1100);
  Today().add_rewardid(1);
  Today().set_nextresettime(1);
  const int letters = PlayerOnServer->Kept<GetAllMailResponse>().mail_size();
  GetEndLessInfoCommand.Fetch();
  Play(1);
  ASSERT_EQ(PlayerOnServer->Kept<GetAllMailResponse>().mail_size(), letters + 1);
  EXPECT_EQ(Today().maxscore(), 0);
}

TEST_F(LongWayTest, AWeekEndsForEverybodyAtOnce) {
  Enter();
  // Anna, who was a little better, won't come again. Ben was better still, but in another group.
  auto& ben = Server.AllPlayers().Add("Ben").Kept<EndlessInfo>();
  ben.set_endlessareaid(2);
  ben.set_weekmaxscore(2'000'000);
  server::Player* const players[] = {&Server.AllPlayers().Add("Anna"), PlayerOnServer};
  int64_t score = 1'000'000;
  for (server::Player* player : players) {
    auto& last = player->Kept<EndlessInfo>();
    last.set_endlessareaid(1);
    last.set_weekmaxscore(score--);
    last.set_nextresettime(1);
  }
  GetEndLessInfoCommand.Fetch();
  Play(1);
  int place = 0;
  for (server::Player* player : players) {
    const Reward& prize = player->Kept<GetAllMailResponse>().mail().rbegin()->rewardlist().reward(0);
    EXPECT_EQ(prize.rewardcount(),
              RewardDatas[RewardsOfGroup(EndLessModeRankDatas.At(place++), 1)[0]].RewardParams[0].RewardNum);
    EXPECT_EQ(player->Kept<EndlessInfo>().weekmaxscore(), 0);
  }
}

TEST_F(ContentTest, LongWay) {
  for (const EndLessModeRewardPrototype& row : EndLessRewardsModeDatas)
    for (int group = 1; group <= 6; ++group)
      for (int reward : RewardsOfGroup(row, group)) EXPECT_TRUE(RewardDatas.Contains(reward)) << row.Id;
  for (const EndLessModeRankPrototype& row : EndLessModeRankDatas)
    for (int group = 1; group <= 6; ++group)
      for (int reward : RewardsOfGroup(row, group)) EXPECT_TRUE(RewardDatas.Contains(reward)) << row.Id;
}

}  // namespace
}  // namespace game
