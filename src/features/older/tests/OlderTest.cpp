/*
 * Plays through the older features: chests and their store, the merchant, quests, offers, the
 * battle of the day, comics and the shop. Most tests take a record from PlayerData, or build one
 * of their own, act through dialogs or events, and then compare cards, gold or the record itself.
 * Play gives queued events and dialogs the time to take effect, so a check placed before it would
 * see the old state. Small tables read from JSON replace the real ones where a test needs to know
 * which quest comes up.
 */
#include "battle/screen/BattleReadyDialog.h"
#include "battle/screen/BattleWinDialog.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "data/ResourceType.h"
#include "data/RewardPoolPrototype.h"
#include "engine/core/Clock.h"
#include "engine/io/Json.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "features/older/OlderPrice.h"
#include "features/older/chests/ChestDisplay.h"
#include "features/older/chests/ChestPrototype.h"
#include "features/older/chests/GachaTracking.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/chests/RewardRevealDialog.h"
#include "features/older/chests/UnitStoreDialog.h"
#include "features/older/comics/ABDialog.h"
#include "features/older/dailyevents/DailyEventDialog.h"
#include "features/older/dailyevents/DailyEventPrototype.h"
#include "features/older/dailyevents/DailyEventsManager.h"
#include "features/older/dailyevents/EventLoseDialog.h"
#include "features/older/merchant/MarketView.h"
#include "features/older/merchant/MerchantItemPrototype.h"
#include "features/older/merchant/MerchantTracking.h"
#include "features/older/offers/OfferTemplate.h"
#include "features/older/quests/QuestTaskPrototype.h"
#include "features/older/quests/QuestTracking.h"
#include "features/older/quests/QuestsDialog.h"
#include "features/older/shelves/ShopDialog.h"
#include "features/shop/ShopManager.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/TimeUtils.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/KeptOnDevice.h"
#include "model/PlayerData.h"
#include "model/PlayerEvents.h"
#include "model/UnitInventory.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/TabStrip.h"

namespace game {
namespace {

// Sums the copies over the whole inventory, so a test can see that cards came in without knowing
// which units they were for.
int CardsOfAll() {
  int count = 0;
  for (const auto& [unit, card] : PlayerData::Get().Record<UnitInventory>().Inventory())
    count += card->CardCount;
  return count;
}

int CountCards(const std::vector<RewardUnitStackInfo>& stacks) {
  int count = 0;
  for (const RewardUnitStackInfo& stack : stacks) count += stack.Amount;
  return count;
}

class OlderTest : public MainScreenTest {
 protected:
  // Opens five races, so that chests and quests that draw a unit have a wide choice.
  OlderTest() { GameConfig::Change().Races.EnabledRaces = {"human", "orc", "elf", "evil", "ice"}; }

  // The reward of a chest or a quest, at once.
  void TakeAll() {
    Play(1);
    auto* shown = dynamic_cast<RewardRevealDialog*>(DialogManager::CurrentDialog());
    // On failure this leaves TakeAll but not the test that called it, which goes on to its next
    // line.
    ASSERT_TRUE(shown);
    shown->OnBackPressed();
    Play(2);
  }
  // Waits after the click, so that the caller can check the outcome at once.
  void Press(const engine::Ref<engine::ui::Grid>& cells, int place, const char* button) {
    Click(cells->Host()->Child(place)->Find(button));
    Play(1);
  }
};

TEST_F(OlderTest, AChestHasAsManyCardsAsItSays) {
  ChestPrototype chest;
  chest.TotalStacks = 3;
  chest.UnitStacks = 2;
  chest.MinUnits = 10;
  chest.MaxUnits = 20;
  chest.IncrUnits = 0.5;
  // Whatever the slush, the number of stacks and the limits on the total have to hold.
  for (float slush : {0.f, 0.5f, 1.f}) {
    chest.Slush = slush;
    const auto stacks = chest.GenerateRewardInfo(7);
    ASSERT_EQ(stacks.size(), 2u);
    // Compares base units, so two variants of one unit would count as the same.
    EXPECT_NE(stacks[0].Unit->BaseUnitId(), stacks[1].Unit->BaseUnitId());
    // At level 7 the limits rise by 7 * 0.5 = 3.5, from 10 and 20 to 13.5 and 23.5. The whole
    // numbers between them are 14 to 23.
    EXPECT_GE(CountCards(stacks), 14);
    EXPECT_LE(CountCards(stacks), 23);
  }
  // Arguments belong to the stacks by position: the first asks for 5 orcs, the second for nothing
  // and ends up with no cards.
  chest.Args = {StringUtils::ParseKeyValues("race=orc&count=5"), {}};
  const auto counted = chest.GenerateRewardInfo(7);
  EXPECT_EQ(counted[0].Unit->Race, Race::orc);
  EXPECT_EQ(counted[0].Amount, 5);
  EXPECT_EQ(counted[1].Amount, 0);
}

TEST_F(OlderTest, TheStoreSellsChestsThatGetDearer) {
  auto store = DialogManager::PopDialog<UnitStoreDialog>();
  Play(1);
  // A reference to the player's own record, whereas saved below is a copy that goes into the next
  // day alone.
  auto& entries = PlayerData::Get().Record<GachaTracking>().Chests;
  ASSERT_EQ(entries.size(), 3u);
  const int before = CardsOfAll();
  Click(store->GachaChestGrid->Host()->FindInTree<ChestDisplay>()->Host()->Find("Buy"));
  Play(1);
  auto* chest = DialogManager::FindDialog<RewardChestOpenDialog>();
  ASSERT_TRUE(chest);
  EXPECT_GT(CardsOfAll(), before);
  chest->OnBackPressed();
  TakeAll();
  EXPECT_EQ(DialogManager::CurrentDialog(), store);
  // Sent through JSON, so that what follows also shows that the purchase outlives a restart.
  auto saved = GachaTracking::FromJson(PlayerData::Get().Record<GachaTracking>().ToJson());
  EXPECT_EQ(saved.Chests.size(), 3u);
  saved.OnVisited();
  EXPECT_TRUE(saved.HadBoughtRecently) << "they are the same today";
  // One chest of the three was bought once. The sum spares the test from knowing at which place it
  // stands.
  EXPECT_EQ(saved.Chests[0].CostIndex + saved.Chests[1].CostIndex + saved.Chests[2].CostIndex, 1);
  // Moves the server's clock to another day. The next visit then starts with new chests whose
  // price indexes are all 0.
  TimeUtils::SetServerTimeMS(TimeUtils::GetServerTimeStamp(1, true));
  saved.OnVisited();
  EXPECT_FALSE(saved.HadBoughtRecently || saved.HasUnseen);
  ASSERT_EQ(saved.Chests.size(), 3u) << "another people's chest takes the place of today's";
  EXPECT_EQ(saved.Chests[0].CostIndex + saved.Chests[1].CostIndex + saved.Chests[2].CostIndex, 0);
  // Looks at the player's own record, which hasn't been visited since the clock moved and so still
  // has the price raised by the purchase.
  EXPECT_EQ(std::ranges::count(entries, 750, [](const ChestEntry& entry) { return entry.Price().Amount; }),
            1);
}

TEST_F(OlderTest, TheMerchantHasOneOfEachAndSellsItOnce) {
  GameStateManager::SwitchToState<MerchantState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("merchant"); }));
  Play(1);
  auto& stock = PlayerData::Get().Record<MerchantTracking>();
  ASSERT_EQ(stock.DailyItems.size(), 3u);
  EXPECT_TRUE(stock.HasFreeItems());
  auto& view = dynamic_cast<MarketView&>(*GameStateManager::GetCurrentView());
  const int before = CardsOfAll();
  // Pressed twice on purpose: the item gives 5 cards, and a second sale would make it 10.
  Press(view.Goods, 0, "Buy");
  Press(view.Goods, 0, "Buy");
  EXPECT_EQ(CardsOfAll(), before + 5);
  EXPECT_TRUE(stock.DailyItems[0].Sold());

  // The stock is read back from the device below, so it first gets a little over a second to be
  // written there.
  Play(1.1);
  auto again = MerchantTracking::FromJson(KeptOnDevice::Read(PlayerData::Get(), "MerchantStock"));
  ASSERT_EQ(again.DailyItems.size(), 3u);
  EXPECT_TRUE(again.DailyItems[0].Sold());
  // Unit and price must come back as they were, or a restart would change the goods on offer.
  EXPECT_EQ(again.DailyItems[2].RewardUnit, stock.DailyItems[2].RewardUnit);
  EXPECT_EQ(again.DailyItems[2].CostAmount(), stock.DailyItems[2].CostAmount());

  // Sets the clock to the very moment of the refresh, which must already count as due.
  TimeUtils::SetServerTimeMS(stock.RefreshAt);
  Play(1);
  EXPECT_FALSE(stock.DailyItems[0].Sold()) << "new goods have come";
}

TEST_F(OlderTest, TheMerchantHasWhatIsForOnePlayerAlone) {
  auto& offers = PlayerData::Get().Record<OfferManager>();
  // Both offers have the same product, and the one for everybody stands first, so taking the first
  // would be wrong.
  offers.PopulateOffers({{.Id = "everybody's", .Product = 1},
                         {.Id = "own", .Product = 1, .Chests = {"crate"}, .IsPersonalised = true}});
  EXPECT_EQ(offers.Offers().front().Id, "everybody's");
  GameStateManager::SwitchToState<MerchantState>();
  ASSERT_TRUE(PlayUntil([] { return IsIn("merchant"); }));
  Play(1);
  auto* offer = GameStateManager::GetCurrentView()->Host()->FindInTree<OfferTemplate>();
  ASSERT_TRUE(offer->IsOn());
  // Of the two offers only "own" has a chest, so the units shown tell which one was chosen.
  EXPECT_EQ(offer->ChestUnits->Host()->ChildCount(), 2);
}

TEST_F(OlderTest, CardsPopUpAndAreTakenOneByOneOrAllAtOnce) {
  // Six stacks are one more than the dialog lays out at a time, which makes it deal a second
  // round.
  const std::vector<RewardUnitStackInfo> six(6, {&Units["oda_01"], 5});
  auto dialog = DialogManager::PopDialog<RewardRevealDialog>();
  dialog->SetRewards(six);
  Play(2);
  auto cards = dialog->RewardParent->Children();
  ASSERT_EQ(cards.size(), 5u);
  // One card is clicked and the next merely swept over; either way it is taken and shrinks to
  // nothing, while the other three keep their size.
  Click(cards[0]);
  engine::SendMessage(cards[1], "OnDragOver");
  Play(0.3f);
  for (size_t i = 0; i < cards.size(); ++i) EXPECT_EQ(cards[i]->LocalScale().x > 0, i > 1) << i;
  // Takes the three that are left, which makes way for the sixth. The parent then has 6 children,
  // as the five taken cards still hang there.
  dialog->DoSingleTapCollect();
  Play(1);
  EXPECT_EQ(dialog->RewardParent->ChildCount(), 6) << "there is one more";
  GameConfig::Change().AutoCollectChestRewards = true;
  dialog->SetRewards(six);
  // Two rounds each wait before they are collected, so the time is twice that wait and 5 seconds
  // more for the cards to move.
  Play(2 * dialog->WaitBeforeAutocollect + 5);
  EXPECT_FALSE(DialogManager::CurrentDialog());
}

TEST_F(OlderTest, AFinishedQuestIsClaimedAndMakesRoomForAnother) {
  auto dialog = DialogManager::PopDialog<QuestsDialog>();
  Play(1);
  auto& tracking = PlayerData::Get().Record<QuestTracking>();
  // Gives the slot of a quest or -1. It is asked again after each change, because a claim or a
  // skip can put another quest there.
  auto find = [&](const char* id) {
    for (int slot = 0; slot < std::ssize(tracking.DailyTasks); ++slot)
      if (tracking.DailyTasks[slot]->Prototype.Id == id) return slot;
    return -1;
  };
  // Some are not there.
  for (int i = 0; find("shop") < 0 && i < 100; ++i) tracking.Skip(0);
  const int slot = find("shop");
  ASSERT_GE(slot, 0);
  // Tried first with a dialog the quest doesn't ask for: a visit elsewhere must not count.
  EventManager::QueueEvent(UiVisitedEvent{"MailDialog"});
  Play(1);
  EXPECT_FALSE(tracking.DailyTasks[slot]->Claimable());
  EventManager::QueueEvent(UiVisitedEvent{"NewShopDialog"});
  Play(1);
  EXPECT_TRUE(tracking.DailyTasks[slot]->Claimable());

  // A refresh may bring in other quests but must leave a finished one where it is until its reward
  // is taken.
  tracking.OnPeriodicRefresh();
  EXPECT_EQ(find("shop"), slot) << "the player has yet to claim it";
  auto saved = QuestTracking::FromJson(tracking.ToJson());
  EXPECT_TRUE(saved.DailyTasks[slot]->Claimable());
  const int before = CardsOfAll();
  dialog->RefreshSoon();
  Play(1);
  engine::SendMessage(dialog->Grid->Host()->Child(slot)->Find("ClaimButton"), "OnClick");  // it may lie below
  Play(1);
  EXPECT_EQ(CardsOfAll(), before + 5);
  // Holds whether "shop" is gone, which gives -1, or has been drawn again for another slot.
  EXPECT_NE(find("shop"), slot);
  EXPECT_TRUE(dynamic_cast<RewardRevealDialog*>(DialogManager::CurrentDialog()));
}

TEST_F(OlderTest, ANewDayBringsOtherQuests) {
  auto dialog = DialogManager::PopDialog<QuestsDialog>();
  auto& quests = PlayerData::Get().Record<QuestTracking>().DailyTasks;
  Play(1);
  // A copy of the list, while quests is a reference to the live one; otherwise the comparisons
  // below would set the list against itself.
  const auto today = quests;
  dialog->RefreshSoon();
  Play(1);
  EXPECT_EQ(quests, today);
  // Only the date has changed since the last refresh, so a new list can't be blamed on the refresh
  // itself.
  TimeUtils::SetServerTimeMS(TimeUtils::GetServerTimeStamp(1, true));
  dialog->RefreshSoon();
  Play(1);
  EXPECT_NE(quests, today);
}

TEST_F(OlderTest, MoreQuestsCanBeBoughtUpToALimit) {
  GameConfig::Change().PlayerQuests.FreeSlots = 2;
  GameConfig::Change().PlayerQuests.MaxPaidSlots = 2;
  QuestTracking tracking;
  tracking.OnPeriodicRefresh();
  // The second slot costs twice the first. With 2 free slots and 2 paid ones the limit is reached
  // at 4, the size the saved record must have too.
  for (int price : {25, 50}) {
    ASSERT_TRUE(tracking.CanBuySlot());
    EXPECT_EQ(tracking.BuySlotCost().Amount, price);
    tracking.BuySlot();
    EXPECT_TRUE(tracking.DailyTasks.back());
  }
  EXPECT_FALSE(tracking.CanBuySlot());
  EXPECT_EQ(QuestTracking::FromJson(tracking.ToJson()).DailyTasks.size(), 4u);
}

TEST_F(OlderTest, AQuestPromisesOnlyWhatItGives) {
  // Absent::Stay adds the purse to the pools already there, while Absent::Go below leaves a single
  // quest, which is why slot 0 is sure to hold it.
  RewardPools.Read(R"({"RewardPools": [
    {"id": "purse", "type": ["gold"], "amount": [10], "weight": [1], "args": [""]}]})",
                   AnyTable::Absent::Stay);
  QuestTasks.Read(R"({"QuestTasks": [
    {"id": "any", "rarity": 1, "randomWeight": 1, "taskType": "Login", "baseQuantity": 3,
     "reward": ["purse", "quest"]}]})",
                  AnyTable::Absent::Go);
  QuestTracking tracking;
  tracking.OnPeriodicRefresh();
  // The quest names two rewards but may list only one of them.
  EXPECT_EQ(tracking.DailyTasks[0]->Rewards.size(), 1u) << "the cards";
}

TEST_F(OlderTest, ADayCountsOnceHoweverOftenTheGameIsStarted) {
  MayDiffer.insert({"Good Morning"});
  QuestTasks.Read(R"({"QuestTasks": [
    {"id": "days", "rarity": 1, "randomWeight": 1, "taskType": "Login", "initJson": "{}", "baseQuantity": 3}]})",
                  AnyTable::Absent::Go);
  QuestTracking tracking;
  tracking.OnPeriodicRefresh();
  auto daysAfterAStart = [&] {
    // Saving and loading into the same variable acts as a restart: progress has to come from the
    // JSON and from the login that follows.
    tracking = QuestTracking::FromJson(tracking.ToJson());
    Play(1);
    return tracking.DailyTasks[0]->Progress;
  };
  EXPECT_EQ(daysAfterAStart(), 1);
  EXPECT_EQ(daysAfterAStart(), 1);
  // A day in nanoseconds: 24 * 3600 = 86,400 seconds times 1,000,000,000. It moves the wall clock,
  // not the server's time that other tests set.
  constexpr int64_t day = 24 * 3600 * 1'000'000'000LL;
  engine::Clock::SetWallTimeForTest(engine::Clock::WallTime() + day);
  EXPECT_EQ(daysAfterAStart(), 2);
}

TEST_F(OlderTest, CardsRiseWithThePlayerAndWithTheirStars) {
  // Both quests listen to the same events, but "stars" turns off the counting of levels and so
  // should move only when a card evolves.
  QuestTasks.Read(R"({"QuestTasks": [
    {"id": "any", "rarity": 1, "randomWeight": 1, "taskType": "Upgrade Units", "baseQuantity": 9, "initJson": "{}"},
    {"id": "stars", "rarity": 1, "randomWeight": 1, "taskType": "Upgrade Units", "baseQuantity": 9,
     "initJson": "{\"CountLevelUp\": false}"}]})",
                  AnyTable::Absent::Go);
  QuestTracking tracking;
  tracking.OnPeriodicRefresh();
  auto progress = [&](const char* id) {
    for (const auto& quest : tracking.DailyTasks)
      if (quest && quest->Prototype.Id == id) return quest->Progress;
    return -1;
  };
  auto& cards = PlayerData::Get().Record<UnitInventory>();
  const auto card = cards.AddCards(Units.Find("oda_01"), 0);
  // Taken while the new card is still locked, hence one more once it has been unlocked.
  const int known = cards.Count();
  card->ProcessUnlock();
  // One level of the player raises each unlocked card, so the quest gains as many points as there
  // are such cards.
  EventManager::QueueEvent(PlayerLevelUpEvent{});
  Play(1);
  EXPECT_EQ(progress("any"), known + 1) << "locked cards don't count";
  EXPECT_EQ(progress("stars"), 0);
  // A single evolution adds one to both quests: known + 1 becomes known + 2, and 0 becomes 1.
  EventManager::QueueEvent(UnitEvolveEvent{card});
  Play(1);
  EXPECT_EQ(progress("any"), known + 2);
  EXPECT_EQ(progress("stars"), 1);
}

TEST_F(OlderTest, AChainOfQuestsGoesOnAfterEachAndBeginsAgain) {
  // Both quests ask for the same visit, so one helper can finish either. They differ in
  // chainIndex, which gives the order, and in incrementQuantity, which makes "first" harder each
  // time round.
  QuestTasks.Read(R"({"QuestTasks": [
    {"id": "first", "chainId": "tour", "chainIndex": 1, "rarity": 1, "randomWeight": 1, "repeatable": true,
     "taskType": "Visit UI", "initJson": "{\"Ui\": \"MailDialog\"}", "baseQuantity": 1, "incrementQuantity": 1},
    {"id": "second", "chainId": "tour", "chainIndex": 2, "rarity": 1, "randomWeight": 1, "repeatable": true,
     "taskType": "Visit UI", "initJson": "{\"Ui\": \"MailDialog\"}", "baseQuantity": 1, "cooldown": 2}]})",
                  AnyTable::Absent::Go);
  QuestTracking tracking;
  auto finish = [&] {
    EventManager::QueueEvent(UiVisitedEvent{"MailDialog"});
    Play(1);
    tracking.Claim(0);
    // The claim empties the slot; the refresh puts the next quest of the chain into it.
    tracking.OnPeriodicRefresh();
  };
  tracking.OnPeriodicRefresh();
  EXPECT_EQ(tracking.DailyTasks[0]->Prototype.Id, "first");
  EXPECT_FALSE(tracking.DailyTasks[1]) << "one after the other";
  finish();
  EXPECT_EQ(tracking.DailyTasks[0]->Prototype.Id, "second");
  finish();
  EXPECT_EQ(tracking.DailyTasks[0]->Prototype.Id, "first");
  // In the second round "first" asks for 1 + 1 = 2 visits.
  EXPECT_EQ(tracking.DailyTasks[0]->Quantity(), 2);
}

// Adds one rule after another to the same event. With no lists everybody may come; a restricted
// unit stays out even after races are allowed; a unit allowed by name comes in although its race
// isn't listed.
TEST_F(OlderTest, OnlySomeUnitsMayComeToTheBattleOfTheDay) {
  auto may = [](const DailyEventPrototype& event, const char* unit) {
    return event.IsThisUnitAllowed(Units[unit]);
  };
  DailyEventPrototype event;
  EXPECT_TRUE(may(event, "oda_01"));
  event.restrictedUnits = {"oda_01"};
  EXPECT_FALSE(may(event, "oda_01"));
  EXPECT_TRUE(may(event, "gorrum_01"));
  event.allowedRaces = {Race::human};
  EXPECT_FALSE(may(event, "oda_01"));
  EXPECT_TRUE(may(event, "quill_01"));
  EXPECT_FALSE(may(event, "gorrum_01"));
  event.allowedUnits = {"gorrum_01"};
  EXPECT_TRUE(may(event, "gorrum_01"));
  // With the races gone the list of names still stands, so quill_01, who came in by race, is out
  // again.
  event.allowedRaces.clear();
  EXPECT_FALSE(may(event, "quill_01"));
}

TEST_F(OlderTest, WhoeverWinsTheBattleOfTheDayOpensItsChest) {
  auto& manager = PlayerData::Get().Record<DailyEventsManager>();
  const int64_t gold = PlayerData::Get().GetAmount(PlayerDataKey::Gold);
  auto fight = [&](bool isWon) {
    DialogManager::PopDialog<DailyEventDialog>();
    Play(1);
    DialogManager::FindDialog<DailyEventDialog>()->OnFightBtnClick();
    Play(1);
    // Puts the player's heroes into the army of the event, which is separate from the usual
    // formation.
    for (const auto& [uuid, card] : PlayerData::Get().HeroDic()) manager.EventArmy->AddUnitFromArmy(uuid);
    DialogManager::FindDialog<BattleReadyDialog>()->OnPlayBtnClick();
    // A failure here leaves only this lambda; the test itself goes on and stops at its next wait.
    ASSERT_TRUE(
        PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
    Play(1);
    StageManager& stage = *StageManager::Instance();
    stage.KillTower((isWon ? stage.EnemyArmy : stage.PlayerArmy).Get());
  };
  fight(false);
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<EventLoseDialog>(); }));
  Play(1);
  // Losing costs one of 3 lives but still pays 50 gold, the sum the dialog shows.
  EXPECT_EQ(manager.Lives, 2);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), gold + 50);
  EXPECT_EQ(DialogManager::FindDialog<EventLoseDialog>()->GoldLabel->Text(), "50");
  DialogManager::FindDialog<EventLoseDialog>()->OnBackPressed();
  ASSERT_TRUE(PlayUntil([] { return IsIn("home_screen"); }));
  Play(1);
  const auto hero = PlayerData::Get().Formation().At(1)->Hero();
  EXPECT_FALSE(manager.IsThisUnitAllowed(*hero->UnitProto)) << "he has to rest";
  constexpr int64_t minute = 60'000;
  // After 31 minutes the rest is over and the same hero may fight again.
  TimeUtils::SetServerTimeMS(TimeUtils::GetServerTimeMS() + 31 * minute);
  EXPECT_TRUE(manager.IsThisUnitAllowed(*hero->UnitProto));

  fight(true);
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<BattleWinDialog>(); }));
  Play(5);
  // The 300 for winning come on top of the 50 from the lost battle.
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), gold + 50 + 300);
  auto saved = DailyEventsManager::FromJson(manager.ToJson());
  // The chest is noted as owed while the win dialog is still open, so that a game closed at this
  // point doesn't lose it.
  EXPECT_TRUE(saved.IsChestOwed) << "the game may end here";
  DialogManager::FindDialog<BattleWinDialog>()->OnBackPressed();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardChestOpenDialog>(); }));
  // Winning costs no life, so the 2 left by the defeat remain.
  EXPECT_EQ(manager.Lives, 2);
  TimeUtils::SetServerTimeMS(saved.EventEndTime);
  saved.Validate();
  EXPECT_EQ(saved.Lives, 3) << "a new day, a new event";
}

TEST_F(OlderTest, WhatHelpsInTheBattleOfTheDayHasItsPrice) {
  DailyEventPrototype event;
  event.allowedPickups = {PickupType::Mana, PickupType::Charm, PickupType::Freeze};
  // Prices match the pickups by position. "gem$25" is 25 gems; "gold" without a number costs 5000,
  // and so does the third pickup, which has no entry.
  event.pickupCosts = {"gem$25", "gold"};
  EXPECT_EQ(event.PickupCost(PickupType::Mana), OlderPrice(ResourceType::gem, 25));
  EXPECT_EQ(event.PickupCost(PickupType::Charm), OlderPrice(ResourceType::gold, 5000));
  EXPECT_EQ(event.PickupCost(PickupType::Freeze), OlderPrice(ResourceType::gold, 5000));
}

TEST_F(OlderTest, AnOfferIsSoldAsOftenAsItSays) {
  OfferManager offers;
  // An offer that sets no count can be bought without end.
  const Offer twice{.Id = "twice", .PurchasableCount = 2}, always{.Id = "always"};
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(offers.CanPurchaseOffer(twice));
    offers.OnPurchased(twice);
    offers.OnPurchased(always);
  }
  EXPECT_FALSE(offers.CanPurchaseOffer(twice));
  EXPECT_TRUE(offers.CanPurchaseOffer(always));
}

TEST_F(OlderTest, TheChestsOfAnOfferOpenOneAfterAnother) {
  PlayerData::Get().Record<OfferManager>().OnPurchased(
      {.Id = "both", .Chests = {"crate", "gone", "crate", "purse"}});
  for (const char* name : {"Shop/Trunk/1", "Shop/Trunk/1", "Item/2014"}) {
    Play(1);
    auto* chest = dynamic_cast<RewardChestOpenDialog*>(DialogManager::CurrentDialog());
    ASSERT_TRUE(chest);
    EXPECT_EQ(chest->Title->Term, name);
    // Two clicks bring up the cards that TakeAll then collects; only after that does the next
    // chest appear.
    chest->OnChestClick();
    chest->OnChestClick();
    TakeAll();
  }
  Play(1);
  EXPECT_FALSE(DialogManager::CurrentDialog());
}

TEST_F(OlderTest, AComicGoesOnPageByPage) {
  auto comic = DialogManager::PopDialog<ABDialog2>();
  Play(1);
  EXPECT_FALSE(comic->SkipButton->IsActive());
  comic->DefaultClick();
  for (int page = 0; page < 3; ++page) {
    ASSERT_TRUE(comic->IsShowing());
    // The button is hidden at first, so each page has to wait for it before it can be clicked. The
    // third click closes the comic.
    ASSERT_TRUE(PlayUntil([&] { return comic->SkipButton->IsActive(); }));
    Click(comic->SkipButton);
    Play(0.1);
  }
  EXPECT_FALSE(DialogManager::CurrentDialog());
}

TEST_F(OlderTest, ATabLeadsToItsShelf) {
  ShopManager::ReFreshAll();
  auto shop = DialogManager::PopDialog<ShopDialog>();
  // The shelves are built some time after the dialog opens, and a tab has nowhere to lead before
  // that.
  ASSERT_TRUE(PlayUntil([&] { return shop->Shelves->Host()->ChildCount() > 1; }));
  Play(1);
  EXPECT_EQ(shop->View->Progress().x, 0);
  Click(shop->Tabs->Host()->Child(2));
  Play(1);
  const engine::Vector3 shelf = shop->Shelves->Host()->Child(2)->Position();
  // Brings the shelf's position into the view's own coordinates; it has to lie within 40 units of
  // the left edge.
  EXPECT_NEAR(shop->View->Host()->ToLocal(shelf).x, shop->View->ViewArea().X, 40);
  shop->OnBackPressed();
  EXPECT_FALSE(DialogManager::CurrentDialog());
}

TEST_F(ContentTest, OlderLoops) {
  HasText(Chests, &ChestPrototype::LocKey);
  HasPicture(Chests, &ChestPrototype::Template);
  HasText(QuestTasks, &QuestTaskPrototype::Title);
  HasPicture(QuestTasks, &QuestTaskPrototype::IconTemplate);
}

}  // namespace
}  // namespace game
