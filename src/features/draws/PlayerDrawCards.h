#pragma once

#include "engine/core/OrderedMap.h"
#include "protocol/MessageList.h"

namespace game {

// How far the player is with a pool of cards.
struct DrawCardData {
  explicit DrawCardData(const ::DrawCardInfo& pool);
  void UpdateData(const ::DrawCardInfo& pool);

  int PoolId;
  int TargetHeroId = 0;
  int TargetHeroGuaranteedCount = 0;
  int DrawCount = 0, DrawTenCount = 0;
  int ReceiveId = 0;  // the last milestone whose reward was taken
};

// PlayerData::Get().Record<PlayerDrawCards>()
class PlayerDrawCards {
 public:
  // Adds pools that are new.
  void UpdateDrawCardInfo(const Messages<::DrawCardInfo>& pools);
  // Of a pool that the login told of.
  void UpdateDrawCardInfo(const ::DrawCardInfo& pool);
  std::shared_ptr<DrawCardData> GetDrawCardData(int poolId) const { return m_Pools.ValueOr(poolId, nullptr); }

 private:
  engine::OrderedMap<int, std::shared_ptr<DrawCardData>> m_Pools;
};

}  // namespace game
