/*
 * Plays the shop through its dialogs and commands against a test server, and compares what the
 * player's model holds with what the server keeps. The ShopTest fixture opens the shop, logs in
 * with the first stages won and waits for group 1, and its tests go on from there. A tap or a
 * command only starts a purchase, so Play or PlayUntil must let the answer arrive before anything
 * is checked. The test at the end needs no player and checks the design tables.
 */
#include "buy.pb.h"
#include "data/SystemPrototype.h"
#include "engine/core/Clock.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/draws/NewHeroGetDialog.h"
#include "features/draws/TenHeroGetDialog.h"
#include "features/guestcards/MonthCardDialog.h"
#include "features/guestcards/PlayerMonthCard.h"
#include "features/shop/BaseShopItem.h"
#include "features/shop/NewShopDialog.h"
#include "features/shop/PriceTag.h"
#include "features/shop/Recharge.h"
#include "features/shop/RechargePrototype.h"
#include "features/shop/ShopGroupPrototype.h"
#include "features/shop/ShopItemNumberSelectDialog.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopListPrototype.h"
#include "features/shop/ShopManager.h"
#include "features/tickets/PlayerPurchases.h"
#include "features/tickets/PurchaseCommands.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/ERewardType.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "recharge.pb.h"
#include "server/Shop.h"
#include "shop.pb.h"
#include "testing/ContentTest.h"
#include "testing/ServerTest.h"
#include "ui/CountPicker.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"
#include "ui/TabStrip.h"

namespace game {
namespace {

// The plain names are item ids, as GetItemCount takes them. Those ending in _ROW are goods ids on
// a shelf, as GetGoodsInfo and BuyItem take them: one purchase of OATS_ROW brings 2 of OATS.
constexpr int TAVERN_KEY = 4001, GOLDEN_KEY = 4002, TOKEN = 2001, OATS = 2015, OATS_ROW = 1102,
              TOKEN_ROW = 1101, CANDLES_ROW = 1107;

class ShopTest : public ServerTest {
 protected:
  // The stages 1-2 to 1-4 are added before Login, so they need no UpdateLevelInfo here, unlike
  // those in ReachTheSecondChapter. The goods come with a later answer, hence the wait for group
  // 1: without it the first tap could find an empty shelf.
  ShopTest() {
    SignIn();
    for (int stage = 2; stage <= 4; ++stage) AddStage({1, 1, stage});  // the last one opens the shop
    Login();
    ShopManager::ReFreshAll();
    Shop->SetData(1);
    PlayUntil([] { return ShopManager::Instance()->FindGroup(1); });
    Play(1);
  }
  // There is more in the shop then.
  void ReachTheSecondChapter() {
    // Client and server each keep their own chapter and stages. Both must be moved on, or the
    // shelves the server sends would not fit what the client believes is open.
    PlayerData::Get().CurMaxChapterID = 2;
    PlayerOnServer->Kept<Init>().set_curchapterid(2);
    Messages<StoryInfo> won;
    // AddStage returns the stage it has added, and the five are collected to be handed to the
    // client in one update.
    for (int stage = 1; stage <= 5; ++stage) *won.Add() = AddStage({2, 1, stage});
    PlayerData::Get().UpdateLevelInfo(won);
    ShopManager::ReFreshAll();
    Play(1);
  }
  // Places count from 0 in the order of the shelf: in group 1 the free goods hang at 0 and the
  // oats at 1.
  void ClickGoods(int place) { Click(Shop->Goods->Host()->Child(place)); }
  // Reads the balance from the server's own record, not from PlayerData, so a test can tell
  // whether both sides agree. A kind without an entry counts as 0.
  int64_t CoinsOnServer(PlayerDataKey kind) const {
    for (const Resource& coins : PlayerOnServer->Kept<Init>().resource())
      if (coins.configid() == static_cast<int>(kind)) return coins.count();
    return 0;
  }

  // Members are initialised before the constructor's body runs, so the dialog is already there
  // before SignIn and Login. It gets its group only afterwards, by SetData(1).
  engine::Ref<NewShopDialog> Shop = DialogManager::PopDialog<NewShopDialog>();
};

// The fixture stops at stage 1-4, so 1-5 is the next one to be named.
TEST_F(ShopTest, ANewcomerHearsWhichStageBringsMore) {
  EXPECT_EQ(Shop->Goods->Host()->ChildCount(), 5) << "a full row";
  EXPECT_EQ(Shop->Later->Get<engine::ui::Label>()->Text(), "Win 1-5, and I bring more.");
}

// No question about the number comes up here: the tap alone leads to the reward, and the 5000 gold
// of the start stay untouched.
TEST_F(ShopTest, FreeGoodsAreTakenAtOnce) {
  ClickGoods(0);
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  EXPECT_EQ(PlayerData::Get().GetItemCount(TOKEN), 1);
  EXPECT_EQ(CoinsOnServer(PlayerDataKey::Gold), 5000);
}

// The stock is the limit here, not the purse: 5000 gold would pay for six at 800, but only two are
// left. So the maximum costs 1,600, brings 2 * 2 = 4 oats and leaves 3400 gold.
TEST_F(ShopTest, ThePlayerBuysAsManyAsThereAreAndHeCanPay) {
  ClickGoods(1);
  engine::Ref<ShopItemNumberSelectDialog> question = DialogManager::FindDialog<ShopItemNumberSelectDialog>();
  ASSERT_TRUE(question);
  question->Picker->OnMax();
  EXPECT_EQ(question->Price->PriceText->Get<engine::ui::Label>()->Text(), "1,600");
  question->OnClickYesBtn();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  EXPECT_EQ(PlayerData::Get().GetItemCount(OATS), 4);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 3400);
  EXPECT_EQ(CoinsOnServer(PlayerDataKey::Gold), 3400);
  EXPECT_TRUE(ShopManager::IsSoldOut(*ShopManager::Instance()->GetGoodsInfo(1, OATS_ROW)));
  EXPECT_TRUE(Shop->Goods->Host()->Child(1)->Get<BaseShopItem>()->CoolDown->IsActive())
      << "when there is more";

  // The reward has to be closed first, because it would otherwise be the current dialog. The shop
  // being on top after the tap then shows that sold-out goods open no question.
  DialogManager::FindDialog<RewardDialog>()->CloseDialog();
  ClickGoods(1);
  EXPECT_EQ(DialogManager::CurrentDialog(), Shop);
}

// The groups are loaded from the start, so a missing tab is the dialog's choice and not a lack of
// data.
TEST_F(ShopTest, CoinsHaveATabOnceTheyCanBeEarned) {
  constexpr int arena = 8, waysDown = 9, guild = 10;
  auto hasTab = [this](int group) { return std::ranges::count(Shop->BigTabs->Tabs, group, &Tab::Id) > 0; };
  for (int group : {arena, waysDown, guild}) {
    EXPECT_TRUE(ShopManager::Instance()->FindGroup(group));
    EXPECT_FALSE(hasTab(group)) << group;
  }
  Messages<StoryInfo> stages;
  *stages.Add() = AddStage({1, 3, 1}, false);
  // The new stage opens the tab of the arena but not that of waysDown, so each tab has its own
  // condition. SetData comes after the update, before the tabs are looked at again.
  PlayerData::Get().UpdateLevelInfo(stages);
  Shop->SetData(arena);
  EXPECT_TRUE(hasTab(arena));
  EXPECT_FALSE(hasTab(waysDown));
}

TEST_F(ShopTest, ThePlusBesideGoldenKeysLeadsToTheirShelf) {
  MayDiffer.insert({"ArenaTicket", "card 5"});
  constexpr int weekly = 120, wardrobe = 3;
  Shop->SetData(wardrobe);
  EXPECT_FALSE(Shop->NewGoods->IsActive()) << "what a newcomer sees there is sold once";
  ReachTheSecondChapter();
  Shop->SetData(1);
  // Keeps the countdown of the first shelf as text, to be compared with that of the weekly shelf
  // below.
  const std::string tomorrow = Shop->TimeLeft->Get<engine::ui::Label>()->Text();
  // Takes the kind and id of an item instead of a shelf, and has to find the small tab that sells
  // it.
  Shop->ShowShelfWith(ERewardType::ItemType, GOLDEN_KEY);
  EXPECT_EQ(Shop->SmallTabs->Chosen(), weekly);
  EXPECT_NE(Shop->TimeLeft->Get<engine::ui::Label>()->Text(), tomorrow) << "It is filled once a week.";
}

TEST_F(ShopTest, ATrunkIsSoldOnceAndStaysInItsPlace) {
  MayDiffer.insert({"ArenaTicket", "card 5"});
  constexpr int money = 6, trunks = 602, product = 11;
  ReachTheSecondChapter();
  PlayUntil(&HasSettled);
  // The store has to be set before ReFreshAll, since the test then waits for the money group that
  // this request brings.
  PlayerOnServer->Store = "GooglePlay";  // until the next login
  ShopManager::ReFreshAll();
  ASSERT_TRUE(PlayUntil([] { return ShopManager::Instance()->FindGroup(money); }));
  Shop->SetData(money);
  Shop->SmallTabs->Choose(trunks);
  // The pointer is kept while the tabs change, so the cell has to outlive the visit to the other
  // group. Its height is measured before and after, to catch a layout that shifts when the shelf
  // is shown again.
  const auto* price = Shop->Packages->Host()->Child(0)->Find("Buy");
  const float height = price->Position().y;
  Shop->BigTabs->Choose(1);
  Play(9);
  Shop->BigTabs->Choose(money);
  Shop->SmallTabs->Choose(trunks);
  EXPECT_FLOAT_EQ(price->Position().y, height);

  CreateOrderRequest order;
  order.set_rechargeid(product);
  CreateOrderCommand.Send(order);
  ASSERT_TRUE(PlayUntil([this] { return !PlayerOnServer->Orders.empty(); }));
  // Creating an order sells nothing yet; the trunk counts as sold out once the order is delivered.
  // The second request for the same product must leave the number of orders at 1.
  PlayerOnServer->Deliver(PlayerOnServer->Orders.begin()->first);
  EXPECT_TRUE(ShopManager::IsSoldOut(*server::FindOnShelf(*PlayerOnServer, product)));
  CreateOrderCommand.Send(order);
  Play(1);
  EXPECT_EQ(PlayerOnServer->Orders.size(), 1u);
}

TEST_F(ShopTest, ANewDayFillsTheShelves) {
  ClickGoods(0);
  // Looks the goods up anew at each call, so it sees what the refill has brought and holds no
  // pointer to goods that may have been replaced.
  auto isSold = [] { return ShopManager::IsSoldOut(*ShopManager::Instance()->GetGoodsInfo(1, TOKEN_ROW)); };
  ASSERT_TRUE(PlayUntil(isSold));
  DialogManager::CloseAll();
  constexpr int day = 86'400;
  // Moves the clock on by 86,400 seconds, one whole day. The test asks for no new goods itself:
  // the shelves have to be filled without its help.
  engine::Clock::AdvanceForTest(day);
  EXPECT_TRUE(PlayUntil([&] { return !isSold(); }));
}

// The skin costs 10 velvet, so the 25 given would pay for two. One skin and 25 - 10 = 15 velvet at
// the end show that the second request was turned down because the skin is owned, not because
// velvet was short.
TEST_F(ShopTest, NobodyBuysASkinTwice) {
  MayDiffer.insert({"chapter 3", "stage 3"});
  constexpr int wardrobe = 3, velvet = 2004, kettle = 1204;
  BuyGoodsRequest request;
  request.set_groupid(wardrobe);
  request.set_goodsid(kettle);
  request.set_count(1);
  AddStage({3, 1, 2});
  BuyGoodsResponse gifts;
  // Give changes the server's record and fills the reward list; HandleRewardList then brings the
  // same gift to the client.
  PlayerOnServer->Give({ItemType, velvet, 25}, gifts);
  RewardManager::HandleRewardList(gifts.rewardlist());
  for (int i = 0; i < 2; ++i) {
    BuyGoodsCommand.Send(request);
    Play(1);
  }
  EXPECT_EQ(PlayerOnServer->Kept<Init>().heroskininfo(0).skinid_size(), 1);
  EXPECT_EQ(PlayerOnServer->Kept<Init>().item(0).count(), 15);
}

TEST_F(ShopTest, HeroesFromTheShelfCanBeBoughtOnceMore) {
  constexpr int heroes = 9001;
  LoadSampleBundle("extra_movie");
  // Adds goods that sell two heroes at once for 100 diamonds. The system row below names the same
  // goods id with the number 2, from which FreeNeedCount starts.
  ASSERT_EQ(ShopItemDatas.Read(R"({"td_merch_data": [{"id": 9001, "shopId": 110, "merchType": 3,
                                   "nameKey": "Resource/3", "icon": "icon-gems", "merchPara": [1006, 3001],
                                   "merchPrice": [1, 3, 100], "merchPosition": 99}]})",
                               AnyTable::Absent::Stay),
            "");
  ASSERT_EQ(
      SystemDatas.Read(R"({"td_system_data": [{"id": 32, "para": [9001, 2]}]})", AnyTable::Absent::Stay), "");
  ShopManager::ReFreshAll();
  ASSERT_TRUE(PlayUntil([] { return ShopManager::Instance()->GetGoodsInfo(1, heroes); }));
  const int before = PlayerData::Get().HeroDic().Size();
  ShopManager::Instance()->OnClickItem(1, heroes);
  auto atTheDoor = [] { return DialogManager::FindDialog<NewHeroGetDialog>(); };
  for (int times = 1; times <= 3; ++times) {
    ASSERT_TRUE(PlayUntil(atTheDoor));
    // Each new hero has a dialog of its own. The loop steps back through them until none is left,
    // and only then is the dialog with all of them looked for.
    for (; atTheDoor(); Play(0.6)) atTheDoor()->OnBackClick();
    auto* all = DialogManager::FindDialog<TenHeroGetDialog>();
    ASSERT_TRUE(all);
    EXPECT_EQ(PlayerData::Get().HeroDic().Size(), before + 2 * times);
    EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), 300 - 100 * times);
    EXPECT_EQ(ShopManager::FreeNeedCount(heroes), times == 3 ? 2 : 2 - times);  // the third ones are free
    // Starts the next purchase from the result itself, so the following round waits for its heroes
    // without going back to the shop.
    all->OnClickAgain();
  }
}

TEST_F(ShopTest, SwapsTellHowManyThingsThePlayerHas) {
  MayDiffer.insert({"ArenaTicket", "card 5"});
  constexpr int swaps = 130;
  // Finds the first cell at each call, because choosing another small tab changes what the shelf
  // shows.
  auto price = [this] {
    const auto* cell = Shop->Goods->Host()->Child(0)->Get<BaseShopItem>();
    return cell->Price->PriceText->Get<engine::ui::Label>()->Text();
  };
  ReachTheSecondChapter();
  // One purchase brings 2 oats. The swap asks for 3, so its price reads "2/3": what the player
  // has, then what is needed.
  ShopManager::Instance()->BuyItem(1, OATS_ROW, 1);
  Play(2);
  Shop->SmallTabs->Choose(swaps);
  EXPECT_EQ(price(), "2/3");
  Shop->SmallTabs->Choose(110);
  EXPECT_EQ(price().find('/'), std::string::npos) << "coins are counted above";
}

// Whatever happens to the line between the tap and the answer, each purchase is paid once and arrives once.
TEST_F(ShopTest, ABadLineNeitherTakesTwiceNorLosesAnything) {
  // Each row holds the command's name on the line, a way to send it, and what one purchase brings
  // and costs. The captureless lambdas turn into plain function pointers.
  const struct {
    const char* Command;
    void (*Buy)();
    int Item, Number;
    PlayerDataKey Coins;
    int Price;
  } purchases[] = {{"buy.buyKey",
                    [] {
                      BuyKeyRequest oneKey;
                      oneKey.set_buycount(1);
                      oneKey.set_type(1);
                      BuyKeyCommand.Send(oneKey);
                    },
                    TAVERN_KEY, 1, PlayerDataKey::Diamond, 100},
                   {"shop.buyGoods", [] { ShopManager::Instance()->BuyItem(1, OATS_ROW, 1); }, OATS, 2,
                    PlayerDataKey::Gold, 800}};
  for (const auto& [command, buy, item, number, coins, price] : purchases) {
    // The balance is taken once for both faults, so the sums add up: after the second key the
    // player has 2 keys and 200 diamonds less.
    const int64_t before = PlayerData::Get().GetAmount(coins);
    int bought = 0;
    for (auto fault : {&server::Faults::Cut, &server::Faults::Repeat}) {
      Server.Misbehave = {};
      // The pointer to member picks the fault, and 1 makes it happen a single time. Only limits it
      // to the command under test, so other traffic stays undisturbed.
      Server.Misbehave.*fault = 1;
      Server.Misbehave.Only = command;
      buy();
      Play(2);
      // The line is mended before the wait, so that a repeated request can get through.
      Server.Misbehave = {};
      ++bought;
      EXPECT_TRUE(PlayUntil([&] { return PlayerData::Get().GetItemCount(item) == bought * number; }));
      // A second delivery might come late. These further seconds give it time to show up before
      // the exact counts are compared.
      Play(5);
      EXPECT_EQ(PlayerData::Get().GetItemCount(item), bought * number) << command;
      EXPECT_EQ(PlayerData::Get().GetAmount(coins), before - bought * price) << command;
      EXPECT_EQ(CoinsOnServer(coins), before - bought * price) << command;
    }
  }
}

// The window asks how many while the shelf gets other goods.
TEST_F(ShopTest, WhatHasGoneMeanwhileCostsNothing) {
  ClickGoods(1);
  engine::Ref<ShopItemNumberSelectDialog> question = DialogManager::FindDialog<ShopItemNumberSelectDialog>();
  ASSERT_TRUE(question);
  GoodsInfo* oats = nullptr;
  for (GoodsInfo& goods :
       *PlayerOnServer->Kept<GetAllShopInfoResponse>().mutable_groupinfo(0)->mutable_goods())
    if (goods.goodsid() == OATS_ROW) oats = &goods;
  ASSERT_TRUE(oats);
  // Swaps the goods in the server's record alone: the open question still offers oats. Its request
  // therefore names a row that is gone, and the client has to end up with the new shelf and all
  // its 5000 gold.
  oats->set_goodsid(CANDLES_ROW);
  question->OnClickYesBtn();
  EXPECT_TRUE(PlayUntil([] { return ShopManager::Instance()->GetGoodsInfo(1, CANDLES_ROW); }));
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 5000);
  EXPECT_EQ(CoinsOnServer(PlayerDataKey::Gold), 5000);
}

TEST_F(ShopTest, AGuestCardBringsAPresentOnceADay) {
  MayDiffer.insert({"jobs"});
  constexpr int week = 997;
  // Puts a paid order straight into the server's list, without a CreateOrderRequest, and delivers
  // it. The client learns of the card only by the Fetch that follows.
  PlayerOnServer->Orders["order"] = week;
  PlayerOnServer->Deliver("order");
  GetMonthCardCommand.Fetch();
  auto& card = PlayerData::Get().Record<PlayerMonthCard>();
  ASSERT_TRUE(PlayUntil([&] { return card.CanReceiveDailyReward(); }));
  EXPECT_EQ(card.GetRemainingTime(), 7);
  const int64_t before = PlayerOnServer->Kept<Init>().resource(1).count();
  ReceiveCardRewardRequest today;
  today.set_cardtype(1);
  // The second request falls on the same day and must add nothing: 20 in all, not 40.
  for (int i = 0; i < 2; ++i) {
    ReceiveCardRewardCommand.Send(today);
    Play(1);
  }
  EXPECT_EQ(PlayerOnServer->Kept<Init>().resource(1).count(), before + 20);
  EXPECT_FALSE(card.CanReceiveDailyReward());
  EXPECT_FALSE(Server.Done.contains("bounty.info")) << "he has no board yet";

  auto shop = DialogManager::PopDialog<NewShopDialog>();
  shop->SetData(4);
  Play(1);
  auto* page = shop->Host()->FindInTree<MonthCardDialog>();
  // Refresh makes the page read the card again, so that changes made here directly to EndTime show
  // in the text.
  auto nextPresent = [&] {
    page->Refresh();
    return page->ClaimText->Term;
  };
  EXPECT_EQ(nextPresent(), "UI/MonthCard/ReceiveToday");
  // Lets the card run out one second before the next day's stamp, so no present is left to
  // announce for tomorrow. The true end is kept and put back afterwards.
  const int64_t end = std::exchange(card.EndTime, TimeUtils::GetServerTimeStamp(1, true) - 1);
  EXPECT_EQ(nextPresent(), "OnReceived") << "there is none tomorrow";
  card.EndTime = end;
}

// The price depends on how often the player has bought today. The count must be 0 again after
// midnight, so two days cost 75 each and the diamonds go from 300 to 225 and then 150.
TEST_F(ShopTest, WhoStaysPastMidnightPaysTheFirstPriceAgain) {
  constexpr int firstPrice = 75;
  constexpr int untilMidnight = 6500;  // a little longer than that
  for (int day = 1; day <= 2; ++day) {
    EXPECT_EQ(PlayerData::Get().Record<PlayerPurchases>().BuySkipTimes, 0);
    BuySkipCommand.Send();
    Play(2);
    EXPECT_EQ(CoinsOnServer(PlayerDataKey::Diamond), 300 - firstPrice * day);
    engine::Clock::AdvanceForTest(untilMidnight);
    Play(2);
  }
  // A single login shows that the count was reset in the running session and not by signing in
  // again.
  EXPECT_EQ(Server.Logins, 1);
}

TEST_F(ContentTest, Shop) {
  HasText(ShopGroupDatas, &ShopGroupPrototype::NameKey);
  Refers(ShopGroupDatas, &ShopGroupPrototype::ShopList, ShopListDatas);
  HasText(ShopListDatas, &ShopListPrototype::Des);
  HasText(ShopItemDatas, &ShopItemPrototype::NameKey);
  HasPicture(ShopItemDatas, &ShopItemPrototype::Icon);
  Refers(ShopItemDatas, &ShopItemPrototype::ShopId, ShopListDatas);
  // Goods for money name their recharge product first in MerchPara. The others need a price whose
  // first two numbers, kind and id, point to something that exists.
  for (const ShopItemPrototype& row : ShopItemDatas)
    EXPECT_TRUE(row.IsForMoney() ? RechargeDatas.Contains(row.MerchPara.at(0))
                                 : Exists(row.MerchPrice.at(0), row.MerchPrice.at(1)))
        << row.Id;
}

}  // namespace
}  // namespace game
