/*
 * Keeps the server's account of purchases for real money in the player's record. Each login
 * replaces the total, the products and the gift counts, and the shop asks IsTwice whether a first
 * purchase is still open.
 */
#include "features/shop/PlayerRecharges.h"

#include "features/shop/RechargePrototype.h"
#include "features/shop/ShopItemPrototype.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"

namespace game {

namespace {

const LoginStep recharges(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  auto& recharges = player.Record<PlayerRecharges>();
  recharges.TotalRecharge = state.totalrecharge();
  recharges.RefreshRechargeData(state.rechargeinfo());
  recharges.GiftBuyCount = {state.giftbuyinfo().begin(), state.giftbuyinfo().end()};
});

}  // namespace

RechargeData::RechargeData(const ::RechargeInfo& product)
    : BaseData(BaseType::RechargeInfo, product.rechargeid()), Proto(&RechargeDatas[product.rechargeid()]) {
  Update(product);
}

void RechargeData::Update(const ::RechargeInfo& product) {
  ExpireTime = product.expiretime();
  Receivable = product.isreceive();
  BuyCount = product.buycount();
  BuyLimitNum = product.maxcount();
  TotalBuyCount = product.totalcount();
}

void PlayerRecharges::RefreshRechargeData(const Messages<::RechargeInfo>& products) {
  auto earlier = std::exchange(m_Products, {});
  for (const ::RechargeInfo& product : products) {
    int id = product.rechargeid();
    // A known product is updated in place, so whoever holds its pointer sees the new numbers. One
    // that has no design row is passed over, because the constructor needs that row.
    if (auto known = earlier.ValueOr(id, nullptr)) {
      known->Update(product);
      m_Products.Set(id, known);
    } else if (RechargeDatas.Contains(id)) {
      m_Products.Set(id, std::make_shared<RechargeData>(product));
    }
  }
}

bool PlayerRecharges::IsTwice(const ShopItemPrototype& goods) {
  // Goods that bring no diamonds have nothing to double.
  if (!goods.IsForMoney() || RechargeDatas[goods.MerchPara.at(0)].RewardDiamond == 0) return false;
  auto product = PlayerData::Get().Record<PlayerRecharges>().GetRechargeDataById(goods.MerchPara[0]);
  // No record counts as never bought, just like a total of 0.
  return !product || product->TotalBuyCount == 0;
}

int PlayerRecharges::GetGiftBuyCount(int giftId) const {
  auto gift = GiftBuyCount.find(giftId);
  return gift == GiftBuyCount.end() ? 0 : gift->second;
}

}  // namespace game
