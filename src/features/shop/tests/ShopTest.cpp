#include "buy.pb.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/guestcards/PlayerMonthCard.h"
#include "features/purchases/PurchaseCommands.h"
#include "features/shop/NewShopDialog.h"
#include "features/shop/PriceTag.h"
#include "features/shop/RechargePrototype.h"
#include "features/shop/ShopGroupPrototype.h"
#include "features/shop/ShopItemNumberSelectDialog.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopListPrototype.h"
#include "features/shop/ShopManager.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "recharge.pb.h"
#include "shop.pb.h"
#include "testing/ContentTest.h"
#include "testing/ServerTest.h"
#include "ui/CountPicker.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"

namespace game {
namespace {

constexpr int TAVERN_KEY = 4001, TOKEN = 2001, OATS = 2015, OATS_ROW = 1102;

class ShopTest : public ServerTest {
 protected:
  ShopTest() {
    LoadSampleTables();
    Login();
    ShopManager::ReFreshAll();
    Shop->SetData(1);
    PlayUntil([] { return ShopManager::Instance()->FindGroup(1); });
    Play(1);
  }
  void ClickGoods(int place) { Click(Shop->Goods->Host()->Child(place)); }
  int64_t GoldOnServer() const { return PlayerOnServer->Kept<Init>().resource(0).count(); }

  engine::Ref<NewShopDialog> Shop = DialogManager::PopDialog<NewShopDialog>();
};

TEST_F(ShopTest, FreeGoodsAreTakenAtOnce) {
  ClickGoods(0);
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  EXPECT_EQ(PlayerData::Get().GetItemCount(TOKEN), 1);
  EXPECT_EQ(GoldOnServer(), 5000);
}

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
  EXPECT_EQ(GoldOnServer(), 3400);
  EXPECT_TRUE(ShopManager::IsSoldOut(*ShopManager::Instance()->GetGoodsInfo(1, OATS_ROW)));

  DialogManager::FindDialog<RewardDialog>()->CloseDialog();
  ClickGoods(1);
  EXPECT_EQ(DialogManager::CurrentDialog(), Shop);
}

TEST_F(ShopTest, NobodyBuysASkinTwice) {
  constexpr int wardrobe = 3, velvet = 2004, kettle = 1204;
  BuyGoodsRequest request;
  request.set_groupid(wardrobe);
  request.set_goodsid(kettle);
  request.set_count(1);
  StoryInfo& stage = *PlayerOnServer->Kept<Init>().add_story();
  stage.set_chapterid(3);
  stage.set_areaindex(1);
  stage.set_stageindex(2);
  stage.set_iswin(true);
  BuyGoodsResponse gifts;
  PlayerOnServer->Give({ItemType, velvet, 25}, gifts);
  RewardManager::HandleRewardList(gifts.rewardlist());
  for (int i = 0; i < 2; ++i) {
    BuyGoodsCommand.Send(request);
    Play(1);
  }
  EXPECT_EQ(PlayerOnServer->Kept<Init>().heroskininfo(0).skinid_size(), 1);
  EXPECT_EQ(PlayerOnServer->Kept<Init>().item(0).count(), 15);
}

// Whatever happens to the line between the tap and the answer, each purchase is paid once and arrives once.
TEST_F(ShopTest, ABadLineNeitherTakesTwiceNorLosesAnything) {
  constexpr int keyPrice = 100, diamondsBefore = 300;
  BuyKeyRequest oneKey;
  oneKey.set_buycount(1);
  oneKey.set_type(1);
  int64_t bought = 0;
  for (auto fault : {&server::Faults::Cut, &server::Faults::Repeat}) {
    Server.Misbehave = {};
    Server.Misbehave.*fault = 1;
    Server.Misbehave.Only = "buy.buyKey";
    BuyKeyCommand.Send(oneKey);
    Play(2);
    Server.Misbehave = {};
    ++bought;
    EXPECT_TRUE(PlayUntil([&] { return PlayerData::Get().GetItemCount(TAVERN_KEY) == bought; }));
    Play(5);
    EXPECT_EQ(PlayerData::Get().GetItemCount(TAVERN_KEY), bought);
    EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), diamondsBefore - bought * keyPrice);
    EXPECT_EQ(PlayerOnServer->Kept<Init>().resource(1).count(), diamondsBefore - bought * keyPrice);
  }
}

TEST_F(ShopTest, AGuestCardBringsAPresentOnceADay) {
  constexpr int week = 997;
  PlayerOnServer->Orders["order"] = week;
  PlayerOnServer->Deliver("order");
  GetMonthCardCommand.Fetch();
  const auto& card = PlayerData::Get().Record<PlayerMonthCard>();
  ASSERT_TRUE(PlayUntil([&] { return card.CanReceiveDailyReward(); }));
  const int64_t before = PlayerOnServer->Kept<Init>().resource(1).count();
  ReceiveCardRewardRequest today;
  today.set_cardtype(1);
  for (int i = 0; i < 2; ++i) {
    ReceiveCardRewardCommand.Send(today);
    Play(1);
  }
  EXPECT_EQ(PlayerOnServer->Kept<Init>().resource(1).count(), before + 20);
  EXPECT_FALSE(card.CanReceiveDailyReward());
}

TEST_F(ContentTest, Shop) {
  HasText(ShopGroupDatas, &ShopGroupPrototype::NameKey);
  Refers(ShopGroupDatas, &ShopGroupPrototype::ShopList, ShopListDatas);
  HasText(ShopListDatas, &ShopListPrototype::Des);
  HasText(ShopItemDatas, &ShopItemPrototype::NameKey);
  HasPicture(ShopItemDatas, &ShopItemPrototype::Icon);
  Refers(ShopItemDatas, &ShopItemPrototype::ShopId, ShopListDatas);
  for (const ShopItemPrototype& row : ShopItemDatas)
    EXPECT_TRUE(row.IsForMoney() ? RechargeDatas.Contains(row.MerchPara.at(0))
                                 : Exists(row.MerchPrice.at(0), row.MerchPrice.at(1)))
        << row.Id;
}

}  // namespace
}  // namespace game
