/*
 * Keeps the counters of each pool as the server tells them at login, and works out from them what
 * is free and how far the next milestone is.
 */
#include "features/draws/PlayerDrawCards.h"

#include "features/draws/CardRewardPrototype.h"
#include "features/draws/DrawCardPrototype.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"

namespace game {

const LoginStep drawCards(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  for (const ::DrawCardInfo& pool : state.drawcardinfo())
    player.Record<PlayerDrawCards>().UpdateDrawCardInfo(pool);
});

void DrawCardData::UpdateData(const ::DrawCardInfo& pool) {
  TargetHeroId = pool.targetheroid();
  TargetHeroGuaranteedCount = pool.targetheroguaranteedcount();
  DrawCount = pool.drawcount();
  DrawTenCount = pool.drawtencount();
  ReceiveId = pool.receiveid();
}

void DrawCardData::CountCard(int heroId) {
  ++DrawCount;
  // Cards since the wanted hero last came; she sets it back to 0.
  TargetHeroGuaranteedCount = heroId == TargetHeroId ? 0 : TargetHeroGuaranteedCount + 1;
}

int DrawCardData::FreeNeedCount(int poolId) const {
  const int cycle = DrawCardDatas[poolId].FreeRequiredNum;
  // With a cycle of 5 and 4 tens drawn this is 1: the next ten is free.
  return cycle == 0 ? -1 : cycle - DrawTenCount;
}

int DrawCardData::GetCurTimes() const {
  // With milestones at 5 and 10, ReceiveId 1 and 8 cards drawn, this is 3, and GetCurMaxTimes is
  // 5.
  return DrawCount - GetCardRewardProtoByLevel(ReceiveId).Count;
}

int DrawCardData::GetCurMaxTimes() const {
  return NextReward().Count - GetCardRewardProtoByLevel(ReceiveId).Count;
}

CardRewardPrototype DrawCardData::NextReward() const {
  return GetCardRewardProtoByLevel(ReceiveId + 1);
}

void PlayerDrawCards::UpdateDrawCardInfo(const ::DrawCardInfo& pool) {
  GetDrawCardData(pool.id()).UpdateData(pool);
}

}  // namespace game
