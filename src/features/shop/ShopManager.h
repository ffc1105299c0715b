#pragma once

#include "foundation/Singleton.h"
#include "net/Command.h"
#include "protocol/Kept.h"
#include "reward.names.h"
#include "shop.names.h"

namespace game {

class GuildTechs;
class Refusal;
struct Price;
struct RewardData;
struct ShopItemPrototype;

extern const Command<Nothing, GetAllShopInfoResponse> GetAllShopInfoCommand;
extern const Command<BuyGoodsRequest, BuyGoodsResponse> BuyGoodsCommand;
// One counter alone. The shop asks for all of them.
extern const Command<GetGroupInfoRequest, GetGroupInfoResponse> GetShopInfoCommand;

// What the server offers in the shop, and how often the player has bought of it.
class ShopManager final : public Singleton<ShopManager> {
 public:
  // Asks the server, once the shop is open to the player.
  static void GetAllShopInfo();
  // Asks in any case.
  static void ReFreshAll();

  // Whether players find it in the shop, if the server offers something of it.
  static bool HasTab(int groupId);
  // None when the server offers nothing of the group, or not this.
  const ::GroupInfo* FindGroup(int groupId) const;
  const ::GoodsInfo* GetGoodsInfo(int groupId, int goodsId) const;
  static bool IsSoldOut(const ::GoodsInfo& goods);
  // There are no such goods, or none left, or the player has what is of use only once, such as a skin.
  static Refusal WhyNotOffered(const ::GoodsInfo* goods);
  // It costs nothing, or an advert that can be watched now.
  static bool IsForNothing(const ::GoodsInfo& goods);
  // Whether a group or one of its lists has such goods, or for 0 the whole shop.
  static bool HasFreeShopItemCanBuy(int64_t groupOrList);
  // What so many of them cost the player.
  static Price PriceOf(const ShopItemPrototype& row, int count = 1);
  // What one costs a member of a guild that knows so much. The sample server asks, too.
  static Price PriceOfOne(const ShopItemPrototype& row, const GuildTechs& techs);
  // Of the goods that are ten knocks at once: how many times he buys them until they are free. None for
  // others.
  static std::optional<int> FreeNeedCount(int goodsId);
  // What one of them gives; of a package, the first thing in it.
  static RewardData ContentOf(const ShopItemPrototype& row);
  // All that is in a package, or what a product brings at once.
  static std::vector<RewardData> ContentsOf(const ShopItemPrototype& row);

  // As how many knocks at a door the tasks count cards that came together. A single one is none.
  static int KnocksFor(const ::RewardList& cards);

  // The player has tapped it: it is bought, or he has a closer look first.
  void OnClickItem(int groupId, int goodsId);
  // One of them, for whatever it costs: also money, or an advert. The callback hears of a purchase, but not
  // of those two, which take their time.
  void BuyOne(int groupId, int goodsId, engine::Callback<> done = {});
  // Tells the player when he can't pay. The callback hears of a purchase.
  void BuyItem(int groupId, int goodsId, int count, engine::Callback<> done = {});

  // --- For the commands ---
  void OnShopInfo(const ::GetAllShopInfoResponse& info);
  void BuyGoodsComplete(const ::BuyGoodsRequest& request, const ::BuyGoodsResponse& reply);

 private:
  void ShowDraw(const ::BuyGoodsRequest& request, const ::BuyGoodsResponse& reply);
  void CountPurchase(const ::BuyGoodsRequest& request, const ::BuyGoodsResponse& reply);

  Kept<::GetAllShopInfoResponse> m_ShopInfo;
};

}  // namespace game
