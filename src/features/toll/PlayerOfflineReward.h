#pragma once

#include <cstdint>
#include <vector>

class AutoInfo;

namespace game {

struct OfflineRewardPrototype;
struct OfflineShipPrototype;
struct CrewBonus;
struct TollYield;

// What the next round of the toll asks for. The term tells it.
struct RoundCondition {
  const char* Term;
  int Needed, Reached;
  bool IsMet() const { return Reached >= Needed; }
};

// The ship that collects the toll, and what is aboard: PlayerData::Get().Record<PlayerOfflineReward>().
struct PlayerOfflineReward {
  void OnUpdateOfflineInfo(const ::AutoInfo& info);

  // The rest can be asked only of one that is loaded.
  int HoursOfRoom() const;
  int ExtraHours() const;  // of those, by a privilege
  // For which there is toll aboard: no more than it has room for.
  int Seconds() const;
  bool IsFull() const;
  TollYield Collected() const;
  CrewBonus Crew() const;
  // None in the last round.
  std::vector<RoundCondition> Conditions() const;

  bool IsLoaded = false;  // false while the feature is closed
  int64_t StartTime = 0;  // by the server's clock, in milliseconds
  int64_t CumulativeTime = 0;
  std::vector<int64_t> HeroUuid;  // the cards on board
  int AutoId = 0;
  // None while not loaded; of the next ones, none after the last.
  const OfflineRewardPrototype *Round = nullptr, *NextRound = nullptr;
  const OfflineShipPrototype *Ship = nullptr, *NextShip = nullptr;
};

}  // namespace game
