#pragma once

#include "foundation/Singleton.h"
#include "net/Command.h"
#include "protocol/Kept.h"

namespace game {

struct RewardData;
struct ShopItemPrototype;

extern const Command<Nothing, GetAllShopInfoResponse> GetAllShopInfoCommand;
extern const Command<BuyGoodsRequest, BuyGoodsResponse> BuyGoodsCommand;

// What the server offers in the shop, and how often the player has bought of it.
class ShopManager final : public Singleton<ShopManager> {
 public:
  // Asks the server, once the shop is open to the player …
  static void GetAllShopInfo();
  // … or in any case.
  static void ReFreshAll();

  // None when the server offers nothing of the group, or not this.
  const ::GroupInfo* FindGroup(int groupId) const;
  const ::GoodsInfo* GetGoodsInfo(int groupId, int goodsId) const;
  static bool IsSoldOut(const ::GoodsInfo& goods);
  // What one of them gives; of a package, the first thing in it.
  static RewardData ContentOf(const ShopItemPrototype& row);

  // The player has tapped it: it is bought, or he is asked how many.
  void OnClickItem(int groupId, int goodsId);
  // Tells the player when he can't pay.
  void BuyItem(int groupId, int goodsId, int count);

  // --- For the commands ---
  void OnShopInfo(const ::GetAllShopInfoResponse& info);
  void BuyGoodsComplete(const ::BuyGoodsRequest& request, const ::BuyGoodsResponse& reply);

 private:
  void CountPurchase(const ::BuyGoodsRequest& request, const ::BuyGoodsResponse& reply);

  Kept<::GetAllShopInfoResponse> m_ShopInfo;
};

}  // namespace game
