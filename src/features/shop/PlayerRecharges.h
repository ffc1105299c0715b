#pragma once

#include "engine/core/OrderedMap.h"
#include "model/BaseData.h"
#include "protocol/MessageList.h"

class RechargeInfo;

namespace game {

struct RechargePrototype;
struct ShopItemPrototype;

// What the player has bought of a product for real money.
struct RechargeData : BaseData {
  explicit RechargeData(const ::RechargeInfo& product);
  void Update(const ::RechargeInfo& product);

  int RechargeId() const { return ConfigId; }
  const RechargePrototype* const Proto;
  int64_t ExpireTime = 0;  // by the server's clock, in milliseconds; 0 when it does not end
  bool Receivable = false;
  int BuyCount = 0;  // in the present period, of BuyLimitNum
  int BuyLimitNum = 0;
  int TotalBuyCount = 0;
  bool BuyLimit() const { return BuyCount >= BuyLimitNum; }
};

// PlayerData::Get().Record<PlayerRecharges>()
class PlayerRecharges {
 public:
  // Those that the list lacks go.
  void RefreshRechargeData(const Messages<::RechargeInfo>& products);
  std::vector<std::shared_ptr<RechargeData>> RechargeDataList() const { return m_Products.Values(); }
  // None when the server did not tell of it.
  std::shared_ptr<RechargeData> GetRechargeDataById(int id) const { return m_Products.ValueOr(id, nullptr); }

  // The first time, diamonds for real money come twice.
  static bool IsTwice(const ShopItemPrototype& goods);

  int TotalRecharge = 0;  // the reference prices of all that was bought

  std::map<int, int> GiftBuyCount;  // by gift
  int GetGiftBuyCount(int giftId) const;

 private:
  engine::OrderedMap<int, std::shared_ptr<RechargeData>> m_Products;
};

}  // namespace game
