#pragma once

#include <cstdint>
#include <vector>

#include "protocol/MessageNames.h"

namespace game {

struct OfflineShipPrototype;

// What the idle airship gathers: PlayerData::Get().Record<PlayerOfflineReward>().
struct PlayerOfflineReward {
  void OnUpdateOfflineInfo(const ::AutoInfo& info);

  bool IsLoaded = false;  // false while the feature is closed
  int64_t StartTime = 0;  // by the server's clock, in milliseconds
  int64_t CumulativeTime = 0;
  std::vector<int64_t> HeroUuid;  // the cards on board
  int AutoId = 0;
  const OfflineShipPrototype* Ship = nullptr;  // none while not loaded
};

}  // namespace game
