#include "features/draws/PlayerDrawCards.h"

#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"

namespace game {

const LoginStep drawCards(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<PlayerDrawCards>().UpdateDrawCardInfo(state.drawcardinfo());
});

DrawCardData::DrawCardData(const ::DrawCardInfo& pool) : PoolId(pool.id()) {
  UpdateData(pool);
}

void DrawCardData::UpdateData(const ::DrawCardInfo& pool) {
  TargetHeroId = pool.targetheroid();
  TargetHeroGuaranteedCount = pool.targetheroguaranteedcount();
  DrawCount = pool.drawcount();
  DrawTenCount = pool.drawtencount();
  ReceiveId = pool.receiveid();
}

void PlayerDrawCards::UpdateDrawCardInfo(const Messages<::DrawCardInfo>& pools) {
  for (const ::DrawCardInfo& pool : pools) {
    if (auto known = GetDrawCardData(pool.id()))
      known->UpdateData(pool);
    else
      m_Pools.Add(pool.id(), std::make_shared<DrawCardData>(pool));
  }
}

void PlayerDrawCards::UpdateDrawCardInfo(const ::DrawCardInfo& pool) {
  if (auto known = GetDrawCardData(pool.id())) known->UpdateData(pool);
}

}  // namespace game
