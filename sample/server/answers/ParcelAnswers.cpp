/*
 * Sells parcels and remembers when each was last shown, so that presents left lying can be mailed
 * at a later login. Mail and purchase count in the same giftbuyinfo, so what was had one way uses
 * up the limit of the other.
 */
#include "buy.pb.h"
#include "features/parcels/PushGiftPackage.h"
#include "features/parcels/PushGiftPrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "parcels.pb.h"
#include "recharge.pb.h"
#include "server/Answer.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Visit.h"

namespace server {

namespace {

const Answer shown(game::GiftInfoCommand, [](Player& player, const auto& request, auto&) {
  // Each new showing restarts the day of waiting; ids without a row are not remembered.
  if (game::PushGiftDatas.Contains(request.giftid()))
    (*player.Kept<ShownParcels>().mutable_at())[request.giftid()] = game::TimeUtils::GetTimeMS();
});

// A parcel waits on one device only, so a present comes by mail when nobody has looked at it for a day.
const Visit presents(Visit::When::AtLogin, [](Player& player, int64_t) {
  for (const auto& [id, shownAt] : player.Kept<ShownParcels>().at()) {
    const game::PushGiftPrototype* gift = game::PushGiftDatas.Find(id);
    // Shown at 10:00 on one day, a present is due from 10:00 on the next.
    if (!gift || !gift->IsPresent() || game::TimeUtils::GetTimeMS() < shownAt + Day) continue;
    int& taken = (*player.Kept<Init>().mutable_giftbuyinfo())[id];
    // A Limit of 0 sends nothing here, while the purchase below takes it as no limit.
    if (taken >= gift->Limit) continue;
    SendMail(player, StillYours, gift->Rewards);
    ++taken;
  }
});

const Answer gift(game::DiamondBuyGiftCommand, [](Player& player, const auto& request, auto& reply) {
  const game::PushGiftPrototype* row = game::PushGiftDatas.Find(request.giftid());
  auto& state = player.Kept<Init>();
  int& bought = (*state.mutable_giftbuyinfo())[request.giftid()];
  if (!row || row->GiftPurchaseType == game::EGiftPurchaseType::RECHARE_ONLY ||
      (row->Limit > 0 && bought >= row->Limit))
    throw Refusal(NoMoreToBuy);
  if (row->DiamondCost > 0) player.Pay({ResourceType, Diamonds, row->DiamondCost}, reply);
  player.GiveRewards(row->Rewards, reply);
  // Counted before the copy, so that the reply includes this purchase.
  ++bought;
  *reply.mutable_giftbuyinfo() = state.giftbuyinfo();
  *reply.mutable_rechargeinfo() = state.rechargeinfo();
});

}  // namespace

}  // namespace server
