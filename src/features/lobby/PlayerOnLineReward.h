#pragma once

#include <cstdint>
#include <vector>

#include "protocol/MessageNames.h"

namespace game {

// Rewards for time spent in the game: PlayerData::Get().Record<PlayerOnLineReward>().
struct PlayerOnLineReward {
  void LoadOnLineInfo(const ::OnlineInfo& info);

  bool IsShow = false;
  int64_t OnLineTime = 0, StarOnLineTime = 0;  // as the server sends them
  std::vector<int> ReceiveId;                  // the rewards that were taken
};

}  // namespace game
