/*
 * Plays the draws from the taps to the server's books, with client and server in one process. The
 * fixture prepares the player on the server, logs in and opens the draw dialog; the tests then
 * compare what PlayerData holds with PlayerOnServer. The last two tests need no server and check
 * the content tables.
 */
#include "battle/sim/UnitPrototype.h"
#include "drawcard.pb.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/bag/BuyKnapsackCountDialog.h"
#include "features/bag/ItemSelectDialog.h"
#include "features/draws/CardRewardPrototype.h"
#include "features/draws/DrawCardDialog.h"
#include "features/draws/DrawCardManager.h"
#include "features/draws/DrawCardPrototype.h"
#include "features/draws/NewHeroGetDialog.h"
#include "features/draws/PlayerDrawCards.h"
#include "features/draws/TenHeroGetDialog.h"
#include "features/draws/WishSelectDialog.h"
#include "init.pb.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "platform/ADBtnItem.h"
#include "platform/ADManager.h"
#include "platform/AdTipsDialog.h"
#include "platform/AdvertRewards.h"
#include "testing/ContentTest.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/RedPointSystem.h"
#include "ui/RewardDialog.h"

namespace game {
namespace {

// Ingra is an IntBaseUnitId, as in TargetHeroId; her cards are found by the config id ingra_01.
constexpr int Key = 4001, GoldenKey = 4002, Ingra = 1006;

class DrawsTest : public ServerTest {
 protected:
  DrawsTest() {
    LoadSampleBundle("extra_movie");
    SignIn();
    Init& state = PlayerOnServer->Kept<Init>();
    state.set_curchapterid(3);
    StoryInfo& farthest = *state.add_story();
    farthest.set_chapterid(3);
    farthest.set_areaindex(1);
    farthest.set_stageindex(1);
    // Collects what Give reports. The client is not told of it here, so the gifts have to be made
    // before Login.
    DrawCardResponse gifts;
    // The tests count on these amounts: 60 keys, 10 golden ones and one ticket.
    PlayerOnServer->Give({ItemType, Key, 60}, gifts);
    PlayerOnServer->Give({ItemType, GoldenKey, 10}, gifts);
    PlayerOnServer->Give({ItemType, ADManager::SkipTicket, 1}, gifts);
    Login();
    Dialog = DialogManager::PopDialog<DrawCardDialog>();
    Dialog->Show();
    Play(1);
    // The sample player may own cards already, so tests compare with this number.
    CardsBefore = Cards();
  }

  static int Cards() { return PlayerData::Get().HeroDic().Size(); }
  static const DrawCardData& Progress(int pool) {
    return PlayerData::Get().Record<PlayerDrawCards>().GetDrawCardData(pool);
  }
  void ClickOn(const char* button) { Click(Dialog->Host()->Find(button)); }
  // Greets everybody who comes, and answers whether there was anybody.
  bool MeetThemAll() {
    // Looks the dialog up anew at each step, because a tap may have destroyed it.
    auto atTheDoor = [] { return DialogManager::FindDialog<NewHeroGetDialog>(); };
    if (!PlayUntil(atTheDoor)) return false;
    // One tap shows everything and the next goes on. The 0.6 seconds between them outlast the
    // default DelayTime of 0.5; with less, the taps would come before the dialog may close.
    for (; atTheDoor(); Play(0.6)) atTheDoor()->OnBackClick();
    return DialogManager::FindDialog<TenHeroGetDialog>();
  }

  engine::Ref<DrawCardDialog> Dialog;
  int CardsBefore = 0;
};

TEST_F(DrawsTest, ThePlayerKnocksTenTimesAndChoosesAReward) {
  ClickOn("Ten");
  ASSERT_TRUE(MeetThemAll());
  // Ten cards for ten keys, 60 - 10 = 50. The second ten comes through the button of the result
  // dialog.
  EXPECT_EQ(Cards(), CardsBefore + 10);
  EXPECT_EQ(PlayerData::Get().GetItemCount(Key), 50);

  DialogManager::FindDialog<TenHeroGetDialog>()->OnClickAgain();
  ASSERT_TRUE(MeetThemAll());
  EXPECT_EQ(Cards(), CardsBefore + 20);
  DialogManager::FindDialog<TenHeroGetDialog>()->CloseDialog();
  Play(1);

  constexpr int purse = 2013;
  // Twenty cards have passed the milestones at 5, 10 and 20, but they are taken in order: one
  // choice moves ReceiveId from 0 to 1, not to 3.
  Click(Dialog->Host()->Find("Board/NormalPool/Milestones/Reward"));
  engine::Ref<ItemSelectDialog> choice = DialogManager::FindDialog<ItemSelectDialog>();
  ASSERT_TRUE(choice);
  Play(1);
  Click(choice->Choices->Host()->Child(0));
  choice->OnClickYesBtn();
  EXPECT_TRUE(PlayUntil([] { return Progress(DrawCardManager::NormalPool).ReceiveId == 1; }));
  EXPECT_EQ(PlayerData::Get().GetItemCount(purse), 3);
  EXPECT_TRUE(PlayUntil([] { return dynamic_cast<RewardDialog*>(DialogManager::CurrentDialog()); }))
      << "a usual reward, too, keeps taps from the door";
}

TEST_F(DrawsTest, WhateverHappensToTheAnswerItIsPaidOnce) {
  for (server::Faults fault :
       {server::Faults{.Cut = 1}, server::Faults{.Repeat = 1}, server::Faults{.Drop = 1}}) {
    // Only the draw is disturbed, so that login and the other commands work as usual.
    fault.Only = "draw.drawCard";
    Server.Misbehave = fault;
    // Read anew in each round, since the rounds draw one after another from the same purse.
    const int64_t keys = PlayerData::Get().GetItemCount(Key);
    const int cards = Cards();
    ClickOn("Ten");
    Play(2);
    // The faults end before the line is dropped, so the client can reconnect undisturbed and get
    // its answer.
    Server.Misbehave = {};
    Server.Disconnect();
    ASSERT_TRUE(MeetThemAll());
    Play(2);
    EXPECT_EQ(Cards(), cards + 10);
    EXPECT_EQ(PlayerData::Get().GetItemCount(Key), keys - 10);
    // Client and server must agree on the number of heroes; a draw that was carried out twice
    // would show here.
    EXPECT_EQ(PlayerOnServer->Kept<Init>().hero_size(), Cards());
    DialogManager::FindDialog<TenHeroGetDialog>()->CloseDialog();
    Play(1);
  }
}

TEST_F(DrawsTest, EachFifthTenIsFreeButNoSingleCard) {
  // The counter is set on both sides: the client works out the price from its own record, and the
  // server charges by its own.
  PlayerOnServer->Kept<Init>().mutable_drawcardinfo()->Clear();
  DrawCardInfo pool;
  pool.set_id(DrawCardManager::NormalPool);
  pool.set_drawtencount(4);
  *PlayerOnServer->Kept<Init>().add_drawcardinfo() = pool;
  PlayerData::Get().Record<PlayerDrawCards>().UpdateDrawCardInfo(pool);
  EXPECT_EQ(DrawCardManager::PriceOf(DrawCardManager::NormalPool, 1).Amount, 1);
  // Four tens are done, so the fifth costs 0, while a single card still costs 1.
  EXPECT_EQ(DrawCardManager::PriceOf(DrawCardManager::NormalPool, 10).Amount, 0);
  ClickOn("Ten");
  ASSERT_TRUE(MeetThemAll());
  EXPECT_EQ(PlayerData::Get().GetItemCount(Key), 60);
  // The free ten has started a new cycle, so the next one costs 10 again.
  EXPECT_EQ(DrawCardManager::PriceOf(DrawCardManager::NormalPool, 10).Amount, 10);
}

TEST_F(DrawsTest, NobodyKnocksWithAFullBag) {
  DrawCardResponse gifts;
  // Fills the bag until fewer than ten places are left. Each card goes to the server and, by
  // UpdateHero, to the client; gifts keeps the earlier ones too, so the newest is the last.
  while (PlayerData::Get().HasEnoughHeroBagCount(10)) {
    PlayerOnServer->Give({HeroType, 3001, 1}, gifts);
    PlayerData::Get().UpdateHero(gifts.rewardlist().reward().rbegin()->hero());
  }
  // There are still 60 keys, but without room for ten heroes the red point must be gone.
  EXPECT_FALSE(RedPointSystem::Holds(RedPointFunctionBranch::HasTenKey));
  const int commands = Server.Commands;
  ClickOn("Ten");
  EXPECT_TRUE(DialogManager::FindDialog<BuyKnapsackCountDialog>());
  Play(1);
  // The client has to refuse by itself, without sending a command.
  EXPECT_EQ(Server.Commands, commands);
}

TEST_F(DrawsTest, WhoIsWantedComesWithTheTenthKnockAtTheLatest) {
  Dialog->OnClickTabItem(DrawCardManager::WishPool);
  Play(1);
  // Nobody is wanted yet, so this tap opens the choice instead of drawing.
  ClickOn("Ten");
  engine::Ref<WishSelectDialog> wish = DialogManager::FindDialog<WishSelectDialog>();
  ASSERT_TRUE(wish);
  Play(1);
  // Child 5 has to be Ingra, as the check of TargetHeroId shows; another order of the heroes
  // breaks this test.
  Click(wish->Heroes->Host()->Child(5));
  wish->OnClickYesBtn();
  ASSERT_TRUE(PlayUntil([] { return Progress(DrawCardManager::WishPool).TargetHeroId == Ingra; }));
  Play(1);
  ClickOn("Ten");
  ASSERT_TRUE(MeetThemAll());
  EXPECT_FALSE(PlayerData::Get().GetPlayerHerosByConfigID("ingra_01").empty());
  // All ten golden keys went into the one draw: neither the first tap nor the choice took any.
  EXPECT_EQ(PlayerData::Get().GetItemCount(GoldenKey), 0);
}

TEST_F(DrawsTest, TheKnockerTakesAKeyAndShowsNoAdvert) {
  ClickOn("Backdrop/Door");
  MeetThemAll();
  // One card, one key: 60 - 1 = 59.
  EXPECT_EQ(PlayerData::Get().GetItemCount(Key), 59);
}

TEST_F(DrawsTest, WhatIsFreeTakesNoEarmuffsUnasked) {
  auto earmuffs = [] { return PlayerData::Get().GetItemCount(ADManager::SkipTicket); };
  ClickOn("ADBtn");
  Play(1);
  auto choice = DialogManager::FindDialog<AdTipsDialog>();
  ASSERT_TRUE(choice);
  // The dialog alone must not spend the ticket; that happens after the tap on its button.
  EXPECT_EQ(earmuffs(), 1);
  Click(choice->AdBtnItem->Host());
  EXPECT_TRUE(PlayUntil([] { return DialogManager::FindDialog<NewHeroGetDialog>(); }));
  EXPECT_EQ(earmuffs(), 0);
  EXPECT_FALSE(DialogManager::FindDialog<AdTipsDialog>());
}

TEST_F(DrawsTest, TheFirstWhoOpensIsSomebodyNew) {
  const UnitPrototype& unknown = Units["mossjaw_01"];
  auto& met = *PlayerOnServer->Kept<Init>().mutable_heroid();
  met.Clear();
  for (const UnitPrototype& unit : Units)
    if (unit.IntBaseUnitId != unknown.IntBaseUnitId) met.Add(unit.IntBaseUnitId);
  Dialog->OnClickOnce();
  MeetThemAll();
  EXPECT_FALSE(PlayerData::Get().GetPlayerHerosByConfigID(unknown.Id).empty());
}

TEST_F(DrawsTest, AnAdvertBringsACardOfItsPool) {
  // Changed on the server only; ComeAgain lets the client learn of it.
  DrawCardInfo& pool = *PlayerOnServer->Kept<Init>().add_drawcardinfo();
  pool.set_id(DrawCardManager::WishPool);
  pool.set_targetheroid(Ingra);
  // Nine cards have come without her, so the next one has to be Ingra.
  pool.set_targetheroguaranteedcount(9);
  ComeAgain();
  for (const DrawCardPrototype& door : DrawCardDatas) {
    GetAdvertPushInfo request;
    request.set_adid(door.AdId);
    request.set_param(std::to_string(door.Id));
    // Asks twice, yet DrawCount has to end at 1 and not at 2.
    for (int tries = 0; tries < 2; ++tries) {  // there is only one for now
      PullAdAwardCommand.Send(request);
      Play(1);
    }
    EXPECT_TRUE(DialogManager::FindDialog<NewHeroGetDialog>());
    // If the line was cut, another login puts it right.
    EXPECT_TRUE(PlayUntil([&] { return Progress(door.Id).DrawCount == 1; }, 70));
    // Each door adds one card and the ids count up from 1, so after door 2 there are two more.
    EXPECT_EQ(Cards(), CardsBefore + door.Id);
  }
  EXPECT_EQ(Progress(DrawCardManager::WishPool).TargetHeroGuaranteedCount, 0) << "she has come";
}

TEST_F(DrawsTest, WhoeverComesAlongAtOnceIsInTheSquadForGood) {
  FormationData& squad = *PlayerData::Get().Formation().At(1);
  const int64_t newcomer = squad.Soldiers().front()->Uuid, tower = squad.Tower()->Uuid;
  // Takes two cards that the player owns out of the squad: one plays the newcomer, the other
  // leaves the squad without a tower.
  for (int64_t card : {newcomer, tower}) squad.RemoveUnitFromArmy(card);
  engine::Ref<NewHeroGetDialog> door = DialogManager::PopDialog<NewHeroGetDialog>();
  door->SetDataByUUID(newcomer);
  EXPECT_FALSE(door->ToSquad->IsActiveSelf()) << "no squad is saved without a tower";
  squad.AddUnitFromArmy(tower);
  door->SetDataByUUID(newcomer);
  EXPECT_TRUE(door->ToSquad->IsActiveSelf());
  // The first call may just show everything. Without CallNext a later one destroys the dialog,
  // which empties the reference and ends the loop.
  for (; door; Play(1)) door->OnToSquad();
  EXPECT_THAT(PlayerOnServer->Kept<Init>().formation(0).herouuid(), testing::Contains(newcomer));
}

TEST_F(ContentTest, Draws) {
  HasText(DrawCardDatas, &DrawCardPrototype::NameKey);
  HasText(DrawCardDatas, &DrawCardPrototype::UnlockDesc);
  for (const CardRewardPrototype& row : CardRewardDatas)
    for (const RewardParam& reward : row.Reward)
      EXPECT_TRUE(Exists(reward.RewardType, reward.RewardId)) << row.Id;
}

// The last four milestones come again and again, each time 55 cards later.
TEST_F(ContentTest, MilestonesNeverEnd) {
  // Levels 5 to 8, at 45, 60, 80 and 100, come back as levels 9 to 12 with 70 added, the way from
  // level 4 at 30 to level 8 at 100. So 45 + 70 = 115, and level 13 is 115 + 70 = 185.
  constexpr int counts[] = {0, 5, 10, 20, 30, 45, 60, 80, 100, 115, 130, 150, 170, 185};
  for (int level = 0; level < std::ssize(counts); ++level)
    EXPECT_EQ(GetCardRewardProtoByLevel(level).Count, counts[level]) << level;
  // Level 9 repeats level 5, so it has to offer as many rewards as that row.
  EXPECT_EQ(GetCardRewardProtoByLevel(9).Reward.size(), CardRewardDatas[5].Reward.size());
}

}  // namespace
}  // namespace game
