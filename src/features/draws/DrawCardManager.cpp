/*
 * Decides whether cards can be drawn and for what price, sends the request and applies the reply.
 * DrawCard sends only when WhyNotDraw has no objection; HandleDrawCardResult then books the
 * rewards, takes over the pool's progress, counts the tasks and shows who came, with an offer that
 * leads back to DrawCard. Cards from adverts take another way: CountAdvert adds them to the
 * progress itself.
 */
#include "features/draws/DrawCardManager.h"

#include "drawcard.pb.h"
#include "engine/core/Format.h"
#include "features/bag/RoomInBag.h"
#include "features/draws/DrawCardPrototype.h"
#include "features/draws/PlayerDrawCards.h"
#include "features/draws/TenHeroGetDialog.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "model/UnLockManager.h"
#include "platform/AdvertRewards.h"
#include "platform/PlayerAdverts.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

using engine::Nobody;

void UpdatePool(const ::DrawCardInfo& pool) {
  PlayerData::Get().Record<PlayerDrawCards>().UpdateDrawCardInfo(pool);
}

void HandleDrawCardResult(const ::DrawCardRequest& request, const ::DrawCardResponse& reply) {
  PlayerData& player = PlayerData::Get();
  // No reward window here, since ShowWhoCame presents the same cards.
  auto cards = RewardManager::HandleRewardList(reply.rewardlist(), {.OpenWnd = false});
  // Must come before the offer below: PriceOf reads this progress, and the next ten may just have
  // become free.
  UpdatePool(reply.drawcardinfo());
  player.OnUpdateTaskCount({ETaskType::PlayerDrawCard, request.count()});
  // A draw from the wish pool counts for both tasks.
  if (request.id() == DrawCardManager::WishPool)
    player.OnUpdateTaskCount({ETaskType::PlayerDrawCard2, request.count()});
  ShowWhoCame(std::move(cards), request.id(),
              {Nobody, [pool = request.id(), count = request.count()](TenHeroGetDialog& all) {
                 all.OfferAgain(DrawCardManager::PriceOf(pool, count),
                                {Nobody, [=] { DrawCardManager::DrawCard(pool, count); }});
               }});
}

// A card for an advert: the parameter says from which pool.
template <ETaskType Task>
void CountAdvert(const AdvertReward& reward) {
  PlayerData& player = PlayerData::Get();
  DrawCardData& pool =
      player.Record<PlayerDrawCards>().GetDrawCardData(engine::ParseNumber(reward.Parameter, 0));
  for (const ::Reward& card : reward.Goods.reward()) pool.CountCard(card.id());
  player.OnUpdateTaskCount({Task});
  reward.Window.OpenObtainHeroWnd = true;
  reward.Window.OpenWnd = false;  // he has been seen, as after a knock for a key
}
const AdvertFollowUp normalPool({6}, &CountAdvert<ETaskType::PlayerDrawCard>);
const AdvertFollowUp wishPool({14}, &CountAdvert<ETaskType::PlayerDrawCard2>);

const RedPointCondition advert(RedPointFunctionBranch::HasDrawCardAD, [] {
  const int adId = DrawCardDatas[DrawCardManager::NormalPool].AdId;
  return PlayerData::Get().Record<PlayerAdverts>().IsADAvailable(adId);
});
const RedPointCondition tenKeys(RedPointFunctionBranch::HasTenKey, [] {
  // One pool is enough. WhyNotDraw also looks at lock and bag, so keys alone raise no red point,
  // while a free ten-draw can.
  return DrawCardDatas.FindFirst([](const DrawCardPrototype& pool) {
    return !DrawCardManager::WhyNotDraw(pool.Id, 10);
  }) != nullptr;
});

}  // namespace

const Command<DrawCardRequest, DrawCardResponse> DrawCardCommand("draw.drawCard", &HandleDrawCardResult);

const Command<SetDrawCardTargetHeroIdRequest, SetDrawCardTargetHeroIdResponse> SetDrawCardTargetCommand(
    "draw.setTargetHeroId", [](const auto& reply) { UpdatePool(reply.drawcardinfo()); });

const Command<ReceiveDrawCardRequest, ReceiveDrawCardResponse> ReceiveDrawCardCommand(
    "draw.receiveDrawCardReward", [](const auto& reply) {
      UpdatePool(reply.drawcardinfo());
      // In the window, never in passing: the next tap would knock, for a key.
      RewardManager::HandleRewardList(reply.rewardlist(), {.TitleTips = "UI/Common/Congratulations"});
    });

Refusal DrawCardManager::WhyNotOpen(int poolId) {
  const DrawCardPrototype& pool = DrawCardDatas[poolId];
  // An empty Refusal counts as false and means that the pool is open.
  return UnLockManager::IsStageUnlock(pool.Unlock) ? Refusal() : Refusal(pool.UnlockDesc);
}

Price DrawCardManager::PriceOf(int poolId, int count) {
  const DrawCardPrototype& pool = DrawCardDatas[poolId];
  Price price = count == 1 ? pool.OneCost : pool.TenCost;
  const DrawCardData& progress = PlayerData::Get().Record<PlayerDrawCards>().GetDrawCardData(poolId);
  // 1 means that the next ten-draw is the free one. Only the amount becomes 0; the Id still says
  // which resource it is. Single draws are never free.
  if (count > 1 && progress.FreeNeedCount(poolId) == 1) price.Amount = 0;
  return price;
}

Refusal DrawCardManager::WhyNotDraw(int poolId, int count) {
  // The first obstacle is the one the player hears of: a closed pool before a full bag, and that
  // before a missing key.
  if (Refusal closed = WhyNotOpen(poolId)) return closed;
  if (Refusal full = WhyNoRoomInBag(count)) return full;
  return PriceOf(poolId, count).WhyNotPay();
}

void DrawCardManager::DrawCard(int poolId, int count) {
  // Tell shows the reason, if there is one, and then nothing is sent.
  if (WhyNotDraw(poolId, count).Tell()) return;
  DrawCardRequest request;
  request.set_id(poolId);
  request.set_count(count);
  DrawCardCommand.Send(request);
}

}  // namespace game
