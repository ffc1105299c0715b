#include "buy.pb.h"
#include "features/parcels/PushGiftPackage.h"
#include "features/parcels/PushGiftPrototype.h"
#include "init.pb.h"
#include "recharge.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

// Each login tells what has come, so that it waits on another device, too.
const Answer seen(game::GiftInfoCommand, [](Player& player, const auto& request, auto&) {
  if (game::PushGiftDatas.Contains(request.giftid()))
    player.Kept<Init>().mutable_giftbuyinfo()->insert({request.giftid(), 0});
});

const Answer gift(game::DiamondBuyGiftCommand, [](Player& player, const auto& request, auto& reply) {
  constexpr int noMore = 12;
  const game::PushGiftPrototype* row = game::PushGiftDatas.Find(request.giftid());
  auto& state = player.Kept<Init>();
  int& bought = (*state.mutable_giftbuyinfo())[request.giftid()];
  if (!row || row->GiftPurchaseType == game::EGiftPurchaseType::RECHARE_ONLY ||
      (row->Limit > 0 && bought >= row->Limit))
    throw Refusal(noMore);
  if (row->DiamondCost > 0) player.Pay({ResourceType, Diamonds, row->DiamondCost}, reply);
  player.GiveRewards(row->Rewards, reply);
  ++bought;
  *reply.mutable_giftbuyinfo() = state.giftbuyinfo();
  *reply.mutable_rechargeinfo() = state.rechargeinfo();
});

}  // namespace

}  // namespace server
