#pragma once

#include <cstdint>
#include <vector>

class OnlineInfo;

namespace game {

struct OnLineRewardPrototype;

// Rewards for time spent in the game: PlayerData::Get().Record<PlayerOnLineReward>().
struct PlayerOnLineReward {
  void LoadOnLineInfo(const ::OnlineInfo& info);
  // Time and rewards begin anew.
  void BeginDay();

  // In the game so far, by the server's clock.
  int Seconds() const;
  // The one after the highest that was taken; none when there is no other, or the server gives none.
  const OnLineRewardPrototype* Next() const;
  bool IsReceived(int id) const;
  // When it can be taken, by the server's clock.
  int64_t DueAt(const OnLineRewardPrototype& reward) const;

  bool IsShow = false;
  int64_t OnLineTime = 0, StarOnLineTime = 0;  // as the server sends them
  std::vector<int> ReceiveId;                  // the rewards that were taken
};

}  // namespace game
