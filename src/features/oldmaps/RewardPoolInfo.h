#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/io/Json.h"

namespace game {

struct RewardPoolPrototype;
struct UnitPrototype;

// A reward that the game draws from a pool. Older features keep it in their saves.
class RewardPoolInfo {
 public:
  explicit RewardPoolInfo(const RewardPoolPrototype* pool) : Pool(pool) {}

  const RewardPoolPrototype* Pool;  // may be none
  std::vector<const UnitPrototype*> UnitExcludes;

  // Draws an entry of the pool, for a player of that level.
  void PrepareReward(int level);
  // The same entry for another level: its amount and unit are drawn anew.
  void ResetLevel(int level);

  int RewardAmount = 0;
  std::string RewardType;  // "unit", or a kind of the pool's own
  std::string RewardArg;   // of a unit its id
  bool Valid() const;
  const UnitPrototype* GetRewardUnit() const;  // none for other kinds

  engine::Json ToJson() const;
  // None when there is no such pool.
  static std::shared_ptr<RewardPoolInfo> FromJson(const engine::Json& json);

  using List = std::vector<std::shared_ptr<RewardPoolInfo>>;
  static engine::Json ToJsonArray(const List& rewards);
  // Without those whose pool has gone.
  static List FromJsonArray(const engine::Json& json);
  // One for each pool, not drawn yet.
  static List LoadFromGameData(const std::vector<std::string>& pools);

 private:
  bool HasEntry() const;

  int m_ChosenIndex = 0, m_ChosenLevel = 0;
};

// So many lives, or so much experience.
struct LivesRewardInfo {
  int RewardAmount;
  static constexpr const char* RewardType = "lives";
  bool Valid() const { return RewardAmount > 0; }
};
struct XPRewardInfo {
  int RewardAmount;
  static constexpr const char* RewardType = "xp";
  bool Valid() const { return RewardAmount > 0; }
};

}  // namespace game
