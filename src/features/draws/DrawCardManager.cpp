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
#include "ui/TipDialog.h"

namespace game {

namespace {

using engine::Nobody;

void UpdatePool(const ::DrawCardInfo& pool) {
  PlayerData::Get().Record<PlayerDrawCards>().UpdateDrawCardInfo(pool);
}

void HandleDrawCardResult(const ::DrawCardRequest& request, const ::DrawCardResponse& reply) {
  PlayerData& player = PlayerData::Get();
  auto cards = RewardManager::HandleRewardList(reply.rewardlist(), {.OpenWnd = false});
  UpdatePool(reply.drawcardinfo());
  player.OnUpdateTaskCount({ETaskType::PlayerDrawCard, request.count()});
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
  player.Record<PlayerDrawCards>().GetDrawCardData(engine::ParseNumber(reward.Parameter, 0)).AddLocalCount();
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
  return DrawCardDatas.FindFirst([](const DrawCardPrototype& pool) {
    return DrawCardManager::IsCardPoolUnlock(pool.Id) &&
           DrawCardManager::PriceOf(pool.Id, 10).CanPay(WhenShort::Silent);
  }) != nullptr;
});

}  // namespace

const Command<DrawCardRequest, DrawCardResponse> DrawCardCommand("draw.drawCard", &HandleDrawCardResult);

const Command<SetDrawCardTargetHeroIdRequest, SetDrawCardTargetHeroIdResponse> SetDrawCardTargetCommand(
    "draw.setTargetHeroId", [](const auto& reply) { UpdatePool(reply.drawcardinfo()); });

const Command<ReceiveDrawCardRequest, ReceiveDrawCardResponse> ReceiveDrawCardCommand(
    "draw.receiveDrawCardReward", [](const auto& reply) {
      UpdatePool(reply.drawcardinfo());
      RewardManager::HandleRewardList(reply.rewardlist());
    });

bool DrawCardManager::IsCardPoolUnlock(int poolId, bool isShowTips) {
  const DrawCardPrototype& pool = DrawCardDatas[poolId];
  if (UnLockManager::IsStageUnlock(pool.Unlock)) return true;
  if (isShowTips) TipDialog::Refuse(pool.UnlockDesc);
  return false;
}

Price DrawCardManager::PriceOf(int poolId, int count) {
  const DrawCardPrototype& pool = DrawCardDatas[poolId];
  Price price = count == 1 ? pool.OneCost : pool.TenCost;
  const DrawCardData& progress = PlayerData::Get().Record<PlayerDrawCards>().GetDrawCardData(poolId);
  if (count > 1 && progress.FreeNeedCount(poolId) == 1) price.Amount = 0;
  return price;
}

void DrawCardManager::DrawCard(int poolId, int count) {
  if (!HasRoomInBag(count) || !PriceOf(poolId, count).CanPay(WhenShort::Tell)) return;
  DrawCardRequest request;
  request.set_id(poolId);
  request.set_count(count);
  DrawCardCommand.Send(request);
}

}  // namespace game
