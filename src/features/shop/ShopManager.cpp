/*
 * Keeps the server's latest shop offer and decides what the player may buy, at what price and by
 * which route. A tap goes through OnClickItem, which buys at once through BuyOne or opens a dialog
 * that buys later. BuyOne sends adverts and real money their own ways and leaves the rest to
 * BuyItem, which checks bag and purse before it sends the command. BuyGoodsComplete then updates
 * the kept offer and the count of ten-knock purchases before it shows the rewards, since later
 * prices and offers are worked out from both.
 */
#include "features/shop/ShopManager.h"

#include "base.pb.h"
#include "data/CostPrototype.h"
#include "data/SystemPrototype.h"
#include "engine/core/Format.h"
#include "features/bag/RoomInBag.h"
#include "features/draws/DrawCardManager.h"
#include "features/draws/TenHeroGetDialog.h"
#include "features/guild/GuildManager.h"
#include "features/guild/GuildTechs.h"
#include "features/shop/NewShopDialog.h"
#include "features/shop/PackageDetailDialog.h"
#include "features/shop/Recharge.h"
#include "features/shop/RechargePrototype.h"
#include "features/shop/ShopGroupPrototype.h"
#include "features/shop/ShopItemNumberSelectDialog.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopListPrototype.h"
#include "features/shop/ShopSkinPriviewDialog.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "init.pb.h"
#include "model/FeatureFetch.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "model/UnLockManager.h"
#include "platform/AdTipsDialog.h"
#include "platform/AdvertRewards.h"
#include "platform/PlayerAdverts.h"
#include "shop.pb.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

constexpr int OFFER_HAS_CHANGED = 108;

// What was given for an advert is counted by the server.
const AdvertFollowUp adverts({5, 6, 9, 16}, [](const AdvertReward&) { ShopManager::ReFreshAll(); });

// That the player has bought since the last free ones. The server tells it at the login only.
struct TenKnocks {
  int Count = 0;
};
const LoginStep tenKnocks(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<TenKnocks>().Count = state.cardinfo().drawcardtencount();
});

const FeatureFetch offers(FunctionType::SHOP, &ShopManager::ReFreshAll, FeatureFetch::AtLoginAndEachDay);

const FeatureDoor door("SHOP", [] {
  constexpr int firstGroup = 1;
  DialogManager::PopDialog<NewShopDialog>()->SetData(firstGroup);
});

// A refusal with this code means that the kept offer is out of date, so it is fetched again after
// the player has seen the error.
void OnRefused(const ::Error* error) {
  CommandBase::ShowError(error);
  if (error && error->code() == OFFER_HAS_CHANGED) ShopManager::GetAllShopInfo();
}

// The gold in a package rises with the player's highest chapter.
int64_t AmountOfGold(const ShopItemPrototype& row) {
  const CostPrototype* amounts = CostDatas.Find("BuyGold");
  // Chapters count from 1 and the list from 0, so chapter 3 reads cost[2]. Chapter 0 wraps to a
  // huge size_t, which the range check below turns away.
  size_t chapter = PlayerData::Get().CurMaxChapterID - 1;
  if (!amounts || chapter >= amounts->cost.size() || row.MerchPara.empty()) {
    LoggerHelper::Error("The table has no amount of gold for " + std::to_string(row.Id));
    return 0;
  }
  // Widened before the multiplication, so that two large ints can't overflow.
  return int64_t{amounts->cost[chapter]} * row.MerchPara[0];
}

const RedPointCondition freeGoods(RedPointFunctionBranch::HasFreeShopItem,
                                  &ShopManager::HasFreeShopItemCanBuy);

}  // namespace

const Command<Nothing, GetAllShopInfoResponse> GetAllShopInfoCommand(
    "shop.allShopInfo", [](const auto& reply) { ShopManager::Instance()->OnShopInfo(reply); });
const Command<GetGroupInfoRequest, GetGroupInfoResponse> GetShopInfoCommand("shop.groupInfo");
const Command<BuyGoodsRequest, BuyGoodsResponse> BuyGoodsCommand("shop.buyGoods",
                                                                 [](const auto& request, const auto& reply) {
                                                                   ShopManager::Instance()->BuyGoodsComplete(
                                                                       request, reply);
                                                                 },
                                                                 {.Fail = &OnRefused});

void ShopManager::GetAllShopInfo() {
  if (UnLockManager::IsFunctionOpen(FunctionType::SHOP)) ReFreshAll();
}

void ShopManager::ReFreshAll() {
  GetAllShopInfoCommand.Fetch();
}

void ShopManager::OnShopInfo(const ::GetAllShopInfoResponse& info) {
  // This replaces the whole offer. Pointers from FindGroup and GetGoodsInfo lead into it, so look
  // them up again instead of keeping them across a reply.
  m_ShopInfo = info;
}

bool ShopManager::HasTab(int groupId) {
  // WaysDown is 9 and Guild is 10, as they count on from Arena.
  enum { Knocks = 5, Arena = 8, WaysDown, Guild };
  switch (groupId) {
    case Knocks:  // at the doors
      return false;
    // What these are paid with, only one feature brings.
    case Arena:
      return UnLockManager::IsFunctionOpen(FunctionType::ARENA);
    case WaysDown:
      return UnLockManager::IsFunctionOpen(FunctionType::ROUGELIKE);
    case Guild:
      return GuildManager::Get().IsJoinGuild();
    default:
      return true;
  }
}

const ::GroupInfo* ShopManager::FindGroup(int groupId) const {
  for (const ::GroupInfo& group : m_ShopInfo->groupinfo())
    if (group.groupid() == groupId) return &group;
  return nullptr;
}

const ::GoodsInfo* ShopManager::GetGoodsInfo(int groupId, int goodsId) const {
  if (const ::GroupInfo* group = FindGroup(groupId))
    for (const ::GoodsInfo& goods : group->goods())
      if (goods.goodsid() == goodsId) return &goods;
  return nullptr;
}

bool ShopManager::IsSoldOut(const ::GoodsInfo& goods) {
  // A maximum of 0 means no limit, so such goods never sell out.
  return goods.maxbuycount() != 0 && goods.buycount() >= goods.maxbuycount();
}

// An empty text stands for no refusal. Null has to be handled first, as the rest reads the goods'
// id. Only a single reward is checked for a skin that the player has; a package with a skin in it
// is not.
Refusal ShopManager::WhyNotOffered(const ::GoodsInfo* goods) {
  if (!goods) return "Error/6";
  const ShopItemPrototype& row = ShopItemDatas[goods->goodsid()];
  const RewardData content = ContentOf(row);
  const bool isSkin = row.MerchType == EMerchType::OneReward && content.RewardType == ERewardType::Skin;
  const bool isOwned = isSkin && PlayerData::Get().IsPlayerHasSkin(content.RewardId);
  return IsSoldOut(*goods) || isOwned ? "Error/6" : "";
}

bool ShopManager::IsForNothing(const ::GoodsInfo& goods) {
  const ShopItemPrototype& row = ShopItemDatas[goods.goodsid()];
  // Free goods without a limit don't count: they would keep the red point lit for ever.
  const bool isFree = row.IsFree() && goods.maxbuycount() != 0;
  const bool isForAdvert =
      row.isAdBuy != 0 && PlayerData::Get().Record<PlayerAdverts>().IsADAvailable(row.isAdBuy);
  // Goods behind a locked stage don't count, even when they are free and still on offer.
  return (isFree || isForAdvert) && !WhyNotOffered(&goods) && UnLockManager::IsStageUnlock(row.UnlockStage);
}

// The number is compared with group ids and list ids alike, so a group and a list with the same id
// would both match.
bool ShopManager::HasFreeShopItemCanBuy(int64_t groupOrList) {
  if (!UnLockManager::IsFunctionOpen(FunctionType::SHOP)) return false;
  for (const ::GroupInfo& group : Instance()->m_ShopInfo->groupinfo())
    for (const ::GoodsInfo& goods : group.goods())
      if ((groupOrList == 0 || groupOrList == group.groupid() || groupOrList == goods.shopid()) &&
          HasTab(group.groupid()) && IsForNothing(goods))
        return true;
  return false;
}

// MerchPara means something different for each type, so this switch is where a new type has to be
// given its reading. For money its first entry is a recharge id, and at(0) throws if the list is
// empty. Types without a case of their own are read as one [kind, id, amount].
std::vector<RewardData> ShopManager::ContentsOf(const ShopItemPrototype& row) {
  switch (row.MerchType) {
    case EMerchType::Money:
      return RewardManager::GetRewardDatas(RechargeDatas[row.MerchPara.at(0)].Rewards);
    case EMerchType::Package:
      return RewardManager::GetRewardDatas(row.MerchPara);
    case EMerchType::HeroDraw: {
      std::vector<RewardData> heroes;
      for (int unit : row.MerchPara) heroes.emplace_back(ERewardType::HeroType, unit, 1);
      return heroes;
    }
    case EMerchType::Gold:
      return {{PlayerDataKey::Gold, AmountOfGold(row)}};
    default:
      return {RewardData(row.MerchPara)};
  }
}

RewardData ShopManager::ContentOf(const ShopItemPrototype& row) {
  const auto contents = ContentsOf(row);
  return contents.empty() ? RewardData(std::vector<int>()) : contents[0];
}

void ShopManager::OnClickItem(int groupId, int goodsId) {
  const ::GoodsInfo* goods = GetGoodsInfo(groupId, goodsId);
  const ShopItemPrototype* row = ShopItemDatas.Find(goodsId);
  if (!goods || !row) return;
  // The order matters to the player: he hears first that the goods are gone, and only then that
  // his bag is full.
  if (WhyNotOffered(goods).Tell()) return;
  if (WhyNoRoomInBag(ContentsOf(*row)).Tell()) return;
  // Goods for an advert skip CheckAgain, whatever the table says there.
  if (row->isAdBuy != 0) return BuyOne(groupId, goodsId);
  switch (row->CheckAgain) {
    case EClickMode::BuyAtOnce:
      if (row->IsForMoney() || row->IsFree() || row->MerchType == EMerchType::HeroDraw)
        BuyOne(groupId, goodsId);
      return;
    case EClickMode::ShowPackage:
      return DialogManager::PopDialog<PackageDetailDialog>()->SetData(groupId, goodsId);
    case EClickMode::ShowSkin:
      return DialogManager::PopDialog<ShopSkinPriviewDialog>()->SetData(groupId, goodsId);
    case EClickMode::AskHowMany:
      return DialogManager::PopDialog<ShopItemNumberSelectDialog>()->InitData(groupId, goodsId);
  }
}

// The offer is checked again here because dialogs call this directly, perhaps long after the tap
// that opened them. Only the last route passes the callback on.
void ShopManager::BuyOne(int groupId, int goodsId, engine::Callback<> done) {
  const ::GoodsInfo* goods = GetGoodsInfo(groupId, goodsId);
  if (WhyNotOffered(goods).Tell()) return;
  const ShopItemPrototype& row = ShopItemDatas[goodsId];
  // Group 3 and goods 301 travel with the advert as "3,301".
  if (row.isAdBuy != 0) return AdTipsDialog::Ask(row.isAdBuy, engine::Format("{0},{1}", groupId, goodsId));
  if (row.IsForMoney()) return StartRecharge(row.MerchPara.at(0));
  BuyItem(groupId, goodsId, 1, std::move(done));
}

Price ShopManager::PriceOf(const ShopItemPrototype& row, int count) {
  Price price = PriceOfOne(row, GuildTechs::Get());
  price.Amount *= count;
  // An empty optional is not equal to 0, so only the ten-knock goods can become free here. For
  // them the whole amount drops to 0, whatever the count.
  if (FreeNeedCount(row.Id) == 0) price.Amount = 0;
  return price;
}

Price ShopManager::PriceOfOne(const ShopItemPrototype& row, const GuildTechs& techs) {
  constexpr int guildShop = 10;
  Price price = row.MerchPrice;
  // The guild's techs change the price only for goods whose list belongs to group 10.
  if (std::ranges::count(ShopGroupDatas[guildShop].ShopList, row.ShopId) > 0)
    price.Amount = techs.PriceInShop(price.Amount);
  return price;
}

std::optional<int> ShopManager::FreeNeedCount(int goodsId) {
  constexpr int tenKnocks = 32;
  // The first value of this parameter is the goods id, the second how many purchases lead to a
  // free one. With 10 needed and 7 made the answer is 3; 0 means that the next one is free. Goods
  // id 0 is ruled out first, or a parameter of 0 would match it.
  if (goodsId == 0 || SystemPara(tenKnocks) != goodsId) return {};
  return SystemPara(tenKnocks, 1) - PlayerData::Get().Record<TenKnocks>().Count;
}

void ShopManager::BuyItem(int groupId, int goodsId, int count, engine::Callback<> done) {
  const ShopItemPrototype* row = ShopItemDatas.Find(goodsId);
  // Money and advert goods must go through BuyOne; here they are logged and nothing is sent.
  if (!row || row->IsForMoney() || row->isAdBuy != 0)
    return LoggerHelper::Error("Not sold for what the player owns: " + std::to_string(goodsId));
  if (WhyNoRoomInBag(ContentsOf(*row), count).Tell()) return;
  if (PriceOf(*row, count).WhyNotPay(WhenShort::OfferShop).Tell()) return;
  BuyGoodsRequest request;
  request.set_groupid(groupId);
  request.set_goodsid(goodsId);
  request.set_count(count);
  BuyGoodsCommand.Send(request, {engine::Nobody, [done](const auto&) {
                                   if (done) done();
                                 }});
}

void ShopManager::BuyGoodsComplete(const ::BuyGoodsRequest& request, const ::BuyGoodsResponse& reply) {
  PlayerData& player = PlayerData::Get();
  // Both counts have to be right before ShowDraw, whose offer to buy again depends on the shelf
  // and on the price.
  CountPurchase(request, reply);
  if (const std::optional<int> untilFree = FreeNeedCount(request.goodsid())) {
    int& knocks = player.Record<TenKnocks>().Count;
    // Zero left means that the purchase just made was the free one, so counting starts over. With
    // 10 needed, a count of 9 rises to 10, and the purchase after that resets it to 0.
    knocks = *untilFree == 0 ? 0 : knocks + request.count();
  }
  if (ShopItemDatas[request.goodsid()].MerchType == EMerchType::HeroDraw)
    ShowDraw(request, reply);
  else
    RewardManager::HandleRewardList(reply.rewardlist());
  player.OnUpdateTaskCount({ETaskType::ShopBuy, request.count()});
  if (request.groupid() == GoldGroup) player.OnUpdateTaskCount({ETaskType::BuyGold, request.count()});
}

// The first value that isn't 0 wins: the item's, then its list's, then the group's. Item 0, list 7
// and group 1 give 7. An item with -1 gives 0, never, without a look at the list or group.
int DaysUntilAnew(const ShopItemPrototype& item, const ShopGroupPrototype& group) {
  for (int ownDays : {item.RefreshDays, ShopListDatas[item.ShopId].RefreshDays})
    if (ownDays != 0) return std::max(ownDays, 0);
  return group.RefreshDays;
}

int64_t NextGoods(int days, int64_t now) {
  // Times are in milliseconds, 86,400,000 to a day. Periods are counted from time 0, not from a
  // purchase: with 1 day, 90,000,000 gives 172,800,000. A time exactly on a boundary gives the
  // next one, and days below 1 count as 1.
  const int64_t period = std::max(days, 1) * int64_t{86'400'000};
  return (now / period + 1) * period;
}

int ShopManager::KnocksFor(const ::RewardList& cards) {
  if (cards.reward_size() == 1) return 0;
  // Among several cards, exactly one hero makes it 1 knock; two or more heroes make it 10.
  return std::ranges::count_if(cards.reward(), &::Reward::has_hero) == 1 ? 1 : 10;
}

void ShopManager::ShowDraw(const ::BuyGoodsRequest& request, const ::BuyGoodsResponse& reply) {
  // The reward window stays shut because ShowWhoCame presents the cards itself.
  auto cards = RewardManager::HandleRewardList(reply.rewardlist(), {.OpenWnd = false});
  if (int knocks = KnocksFor(*cards))
    PlayerData::Get().OnUpdateTaskCount({ETaskType::PlayerDrawCard, knocks});
  // Only the ids are captured. The goods may have been replaced or taken off the shelf by the time
  // this runs, so a kept pointer could dangle.
  auto offerAgain = [group = request.groupid(), id = request.goodsid()](TenHeroGetDialog& all) {
    const ::GoodsInfo* goods = Instance()->GetGoodsInfo(group, id);
    if (!WhyNotOffered(goods))
      all.OfferAgain(PriceOf(ShopItemDatas[id]), {engine::Nobody, [=] { Instance()->BuyOne(group, id); }},
                     "Shop/BuyAgain");
  };
  ShowWhoCame(std::move(cards), DrawCardManager::NormalPool, {engine::Nobody, offerAgain});
}

void ShopManager::CountPurchase(const ::BuyGoodsRequest& request, const ::BuyGoodsResponse& reply) {
  for (::GroupInfo& group : *m_ShopInfo->mutable_groupinfo()) {
    if (group.groupid() != request.groupid()) continue;
    auto& offer = *group.mutable_goods();
    auto goods = std::ranges::find(offer, request.goodsid(), &::GoodsInfo::goodsid);
    if (goods == offer.end()) return;
    // Counted here in case the reply brings no goods; when it does, the server's version on the
    // next line replaces this one. With a maximum of 5 and 3 bought, a request for 2 makes 5,
    // which is sold out.
    goods->set_buycount(goods->buycount() + request.count());
    if (reply.has_goods()) *goods = reply.goods();
    // Sold-out goods that never come back leave the shelf.
    bool comesBack = reply.has_goods() || ShopGroupDatas[group.groupid()].RefreshDays > 0;
    // Erasing makes the iterator and the pointers into this list invalid, so nothing may use them
    // afterwards. From then on GetGoodsInfo gives null for these goods.
    if (IsSoldOut(*goods) && !comesBack) offer.erase(goods);
    return;
  }
}

MANAGER(ShopManager)

}  // namespace game
