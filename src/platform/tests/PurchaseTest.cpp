/*
 * Buys goods for money through a fake store, a publisher reached over the network and a test
 * server, and interrupts the purchase at several points. The order of steps matters: the publisher
 * gives an order, the store takes the payment and delivers, the publisher confirms, the goods
 * arrive, and the order is consumed at the store. Until then it stays in Store.Unconsumed, where
 * the next start can find it. Tests script the store first, then buy, and wait with PlayWhile for
 * real answers and with Play for game time.
 */
#include "data/GameConfig.h"
#include "data/RewardPrototype.h"
#include "engine/core/Format.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/shop/BaseShopItem.h"
#include "features/shop/NewShopDialog.h"
#include "features/shop/PlayerRecharges.h"
#include "features/shop/PriceTag.h"
#include "features/shop/Recharge.h"
#include "features/shop/RechargePrototype.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "platform/ADPrototype.h"
#include "platform/PlatformHuawei.h"
#include "platform/PlatformStandIn.h"
#include "platform/TessilSDKDefinition.h"
#include "recharge.pb.h"
#include "startup/AccountManager.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/LoadingManager.h"
#include "ui/RewardDialog.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

using engine::StoreBilling;
using testing::Contains;
using testing::IsEmpty;

constexpr int Product = 2, Diamonds = 320, DiamondsBefore = 300;

class PurchaseTest : public ServerTest {
 protected:
  PurchaseTest() {
    Configure(Server.PublisherAddress());
    SignIn();
    // The first time, there would be twice as much.
    RechargeInfo& earlier = *PlayerOnServer->Kept<Init>().add_rechargeinfo();
    earlier.set_rechargeid(Product);
    earlier.set_totalcount(1);
    PlayerOnServer->Kept<Init>().set_totalrecharge(RechargeDatas[Product].DefaultRMBPrice);
    Login();
  }
  static void Configure(const std::string& payHost) {
    TessilSDKDefinition::Settings().PayHost = payHost;
    // The new platform takes the place of the old one and of the purchases that one had in memory,
    // which StartAgain relies on.
    PlatformManager::SetCurPlatform(engine::Make<PlatformGP>());
  }

  void Buy() {
    // The answers are strung together, so a callback that comes twice shows as "paid paid ".
    StartRecharge(Product, {Nobody, [this](bool isPaid) { Answers += isPaid ? "paid " : "failed "; }});
  }
  // Nothing of the purchase is left but what the store and the server keep.
  void StartAgain() {
    Configure(Server.PublisherAddress());
    Store.Start("", "");
    Login();
    PlayWhile([] { return true; });
  }
  // The network to the publisher is real: its answers take a moment.
  template <class Condition>
  void PlayWhile(Condition condition) {
    // Gives up silently after 200 rounds, so the checks that follow have to tell whether the wait
    // succeeded. A condition that stays true plays all 200, which gives an unwanted late effect
    // time to show.
    for (int i = 0; i < 200 && condition(); ++i) {
      engine::MainThreadQueue::Wait(0.001);
      Frame();
    }
  }
  int64_t Bought() const { return PlayerData::Get().GetAmount(PlayerDataKey::Diamond) - DiamondsBefore; }
  int64_t BoughtOnServer() const { return PlayerOnServer->Kept<Init>().resource(1).count() - DiamondsBefore; }
  bool IsConsumed() const { return !Store.Calls.empty() && Store.Calls.back().starts_with("Consume"); }

  std::string Answers;
  engine::FakeStoreBilling& Store = engine::FakeStoreBilling::Get();
};

TEST_F(PurchaseTest, ThePlayerGetsWhatHeHasPaidFor) {
  constexpr int group = 6, goods = 6012;
  ShopManager::ReFreshAll();
  auto shop = DialogManager::PopDialog<NewShopDialog>();
  ASSERT_TRUE(PlayUntil([] { return ShopManager::Instance()->FindGroup(group); }));
  shop->SetData(group);
  EXPECT_EQ(
      shop->Goods->Host()->Child(1)->Get<BaseShopItem>()->Price->PriceText->Get<engine::ui::Label>()->Text(),
      "$0.99");
  ShopManager::Instance()->OnClickItem(group, goods);
  // Two waits with 200 rounds each: until the store holds a paid order, then until that order is
  // consumed and the diamonds are in.
  PlayWhile([&] { return Store.Unconsumed.empty(); });
  PlayWhile([&] { return !Store.Unconsumed.empty() || Bought() == 0; });
  EXPECT_EQ(Bought(), Diamonds);
  EXPECT_THAT(Store.Unconsumed, IsEmpty());
  EXPECT_TRUE(DialogManager::FindDialog<RewardDialog>());
  EXPECT_EQ(PlayerData::Get().Record<PlayerRecharges>().GetRechargeDataById(Product)->BuyCount, 1);
  EXPECT_FALSE(PlayerRecharges::IsTwice(ShopItemDatas[goods])) << "only the first time";
}

// Wherever the game ends, money and goods find each other at the next start.
TEST_F(PurchaseTest, ACrashLosesNothing) {
  // Before the store has heard of it: nothing was paid.
  Configure("http://127.0.0.1:1");
  Buy();
  PlayWhile([&] { return Answers.empty(); });
  EXPECT_EQ(Answers, "failed ");
  EXPECT_THAT(engine::World::Find<TipDialog>()->Text(), testing::HasSubstr("didn't go through"));
  // Without an order from the publisher the store isn't even asked, so no money can be taken for
  // an order nobody knows.
  EXPECT_THAT(Store.Calls, IsEmpty());
  StartAgain();
  EXPECT_EQ(Bought(), 0);

  // After the payment, before the store delivers.
  Store.Deliveries.NextSilence();
  Buy();
  // The store has the payment on its list but says nothing, so nothing is bought yet. The next
  // start finds the order on that list.
  PlayWhile([&] { return Store.Unconsumed.empty(); });
  EXPECT_EQ(Bought(), 0);
  StartAgain();
  EXPECT_EQ(Bought(), Diamonds);
  EXPECT_TRUE(IsConsumed());

  // After the delivery, before the publisher hears of it. The store has a memory of its own.
  Store.Deliveries.Next({}, 1);
  Buy();
  PlayWhile([&] { return Store.Unconsumed.empty(); });
  // The delivery is due a second after the payment, so the publisher goes away just before it
  // would be asked to confirm.
  Configure("http://127.0.0.1:1");
  PlayWhile([] { return true; });
  EXPECT_EQ(Bought(), Diamonds);
  EXPECT_FALSE(IsConsumed());
  // With the store's list emptied, the second 320 diamonds can only come from what the game itself
  // has kept of the delivery.
  Store.Unconsumed.clear();
  StartAgain();
  EXPECT_EQ(Bought(), 2 * Diamonds);
  EXPECT_TRUE(IsConsumed());

  // After the confirmation, before the order is consumed: the publisher is asked once more.
  Store.Deliveries.NextSilence();
  Buy();
  PlayWhile([&] { return Store.Unconsumed.empty(); });
  // A copy, because the start that follows consumes the order and takes it off the list. Put back,
  // it looks like an order whose consumption was lost. The start after that has to clear it
  // without paying again: 960 diamonds stay 960.
  StoreBilling::Delivery delivery = Store.Unconsumed.begin()->second;
  StartAgain();
  Store.Unconsumed[delivery.OrderId] = delivery;
  StartAgain();
  EXPECT_EQ(Bought(), 3 * Diamonds);
  EXPECT_EQ(BoughtOnServer(), 3 * Diamonds);
  EXPECT_THAT(Store.Unconsumed, IsEmpty());
}

TEST_F(PurchaseTest, APublisherWhoIsAwayIsAskedAgainAndThePlayerHearsOfIt) {
  Store.Deliveries.Next({}, 1);
  Buy();
  PlayWhile([&] { return Store.Unconsumed.empty(); });
  // A reference to the setting itself, so the address changes under the running platform;
  // Configure would replace the platform and amount to a restart.
  std::string& publisher = TessilSDKDefinition::Settings().PayHost;
  publisher = "http://127.0.0.1:1";
  PlayWhile([&] { return !engine::World::Find<TipDialog>(); });
  ASSERT_TRUE(engine::World::Find<TipDialog>());
  EXPECT_THAT(engine::World::Find<TipDialog>()->Text(), testing::StartsWith("Paid."));
  EXPECT_EQ(Bought(), 0);

  publisher = Server.PublisherAddress();
  Play(5);
  PlayWhile([&] { return !Store.Unconsumed.empty() || Bought() == 0; });
  EXPECT_EQ(Bought(), Diamonds);
  EXPECT_THAT(Store.Unconsumed, IsEmpty());
}

TEST_F(PurchaseTest, AnErrorAmongTheGoodsLosesNoneOfThem) {
  ExpectError("there is no reward 9001");
  MayDiffer.insert({"product 901"});
  constexpr int sixtyDiamonds = 60;
  // Stay keeps the rows that the text doesn't name, so this only adds product 901. Its reward 9001
  // has no row yet, and the server has to hold back the whole purchase instead of paying the 60
  // diamonds alone.
  ASSERT_EQ(RechargeDatas.Read(R"({"td_recharge_data": [{"id": 901, "Rewards": [1000, 9001]}]})",
                               AnyTable::Absent::Stay),
            "");
  StartRecharge(901);
  PlayWhile([] { return true; });
  EXPECT_EQ(BoughtOnServer(), 0);

  ASSERT_EQ(RewardDatas.Read(R"({"td_rewards_data": [{"id": 9001}]})", AnyTable::Absent::Stay), "");
  Play(15);  // without an answer, and until the game asks again
  PlayWhile([&] { return !Store.Unconsumed.empty() || Bought() == 0; });
  EXPECT_EQ(Bought(), sixtyDiamonds);
  EXPECT_EQ(BoughtOnServer(), sixtyDiamonds);
}

TEST_F(PurchaseTest, APublisherWhoRefusesIsAskedAgainOnlyAtTheNextStart) {
  Store.Deliveries.Next({}, 1);
  Buy();
  PlayWhile([&] { return Store.Unconsumed.empty(); });
  // Takes every order out of the publisher's book, so that it can be reached but doesn't know this
  // one and refuses.
  const auto orders = std::exchange(PlayerOnServer->Orders, {});
  PlayWhile([&] { return Answers.empty(); });
  EXPECT_EQ(Answers, "failed ");
  EXPECT_THAT(engine::World::Find<TipDialog>()->Text(), testing::HasSubstr("not accepted"));

  PlayerOnServer->Orders = orders;
  // The book is complete again, yet two minutes bring nothing: a refusal ends the asking until the
  // next start, while a publisher out of reach is asked again.
  Play(120);
  PlayWhile([] { return true; });
  EXPECT_EQ(Bought(), 0);
  StartAgain();
  EXPECT_EQ(Bought(), Diamonds);
}

TEST_F(PurchaseTest, TheStoreMayNotWant) {
  Store.Availabilities.Next(3);
  Buy();
  PlayWhile([&] { return Answers.empty(); });
  EXPECT_EQ(Answers, "failed ");
  // Time for the tip of the first attempt to go away, since the next check wants none on the
  // screen.
  Play(3);

  Store.Payments.Next({.ErrorCode = 1, .IsCancelled = true});
  Buy();
  Play(2);
  EXPECT_FALSE(engine::World::Find<TipDialog>()) << "he knows";

  Store.Payments.Next({.ErrorCode = 7});
  Buy();
  PlayWhile([&] { return !engine::World::Find<TipDialog>(); });
  EXPECT_EQ(engine::World::Find<TipDialog>()->Text(), "The payment didn't go through. Please try again.");
  EXPECT_EQ(Answers, "failed ");
  EXPECT_EQ(Bought(), 0);
}

TEST_F(PurchaseTest, ABuildMaySellNothingForMoney) {
  GameConfig::Change().IAP.Enabled = false;
  Buy();
  // No frame is played before this check, so the refusal has to come within the call itself.
  EXPECT_EQ(Answers, "failed ");
  EXPECT_TRUE(engine::World::Find<TipDialog>());
  GameConfig::Change().Ads.Enabled = false;
  EXPECT_FALSE(FindADPrototypeByAdId(5));
}

TEST_F(PurchaseTest, AnOrderIsPaidOnce) {
  ExpectError("Repeat order");
  // Pay is called directly, past the step that would give the order its place in the book, so it
  // is entered by hand. The silent delivery keeps the first payment open while the second call
  // brings the same order.
  PlayerOnServer->Orders["order"] = Product;
  Store.Deliveries.NextSilence();
  for (int i = 0; i < 2; ++i)
    PlatformManager::CurPlatform()->Pay(
        Product, "order", {Nobody, [this](bool isPaid) { Answers += isPaid ? "paid " : "failed "; }});
  PlayWhile([&] { return Answers.empty(); });
  EXPECT_EQ(Answers, "failed ") << "nobody waits for ever";
  EXPECT_EQ(Store.Calls.size(), 1u);
}

TEST_F(PurchaseTest, AnotherStoreHasAServiceOfItsOwn) {
  PlatformManager::SetCurPlatform(engine::Make<PlatformHuawei>());
  // The payment takes a second, long enough to see the loading screen; the 1.1 seconds played
  // below carry past it.
  Store.Payments.Next({}, 1);
  Buy();
  PlayWhile([&] { return Store.Calls.empty(); });
  EXPECT_TRUE(LoadingManager::Instance()->IsLoading());
  Play(1.1);
  PlayWhile([&] { return Answers.empty() || Bought() == 0; });
  EXPECT_EQ(Answers, "paid ");
  EXPECT_EQ(Bought(), Diamonds);
  EXPECT_TRUE(IsConsumed());
  EXPECT_FALSE(LoadingManager::Instance()->IsLoading());
}

TEST_F(PurchaseTest, PricesFitTheirLabels) {
  // Decimals go when the price is whole, and also at 12344.5, which is rounded to 12,345. Millions
  // are cut, not rounded: 12.345678 million reads 12.34m. Text without a number gives 0.
  for (auto [price, text] : std::initializer_list<std::pair<const char*, const char*>>{{"4.9", "4.90"},
                                                                                       {"1234.5", "1,234.50"},
                                                                                       {"1234.0", "1,234"},
                                                                                       {"12344.5", "12,345"},
                                                                                       {"12345678", "12.34m"},
                                                                                       {"--", "0"},
                                                                                       {"", "0"}}) {
    Store.Prices.Next(price);
    EXPECT_EQ(PlatformManager::GetRechargePrice(Product), text) << price;
  }
  Store.Currencies.Next("EUR").Next("");
  EXPECT_EQ(PlatformManager::GetRechargeCurrencyCode(Product), "EUR");
  EXPECT_EQ(PlatformManager::GetRechargeCurrencyCode(Product), "USD");

  // The signs hold for the whole program, so the end of the test sets them back; otherwise later
  // tests would get the comma too.
  engine::SetNumberSigns({.Decimals = ',', .Thousands = '.'});
  PlatformManager::SetCurPlatform(engine::Make<PlatformStandIn>());
  EXPECT_EQ(PlatformManager::GetRechargePrice(Product), "4,99");
  for (auto [language, currency] : {std::pair("de-DE", "EUR"), {"en", "USD"}, {"es-MX", "USD"}}) {
    engine::Device::Known().Language = language;
    EXPECT_EQ(PlatformManager::GetRechargeCurrencyCode(Product), currency) << language;
  }
  engine::SetNumberSigns({});
}

}  // namespace

}  // namespace game
