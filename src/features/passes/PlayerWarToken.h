#pragma once

#include "features/passes/PassRewards.h"

class BattleTokenInfo;

namespace game {

struct WarTokenPrototype;

// The season ticket: PlayerData::Get().Record<PlayerWarToken>().
class PlayerWarToken : public PassRewards {
 public:
  static constexpr int Product = 9998;  // the second row of one season

  int CurLevel = 0, CurStage = 0;  // the stage is the season
  int64_t CurExp = 0;              // towards the next level
  int64_t EndTimer = 0;            // by the server's clock, in milliseconds

  // Replaces what was known of an earlier season.
  void LoadPlayerWarTokenList(const ::BattleTokenInfo& pass);
  void UpdateWarTokenExp(int level, int64_t exp);
  void UpdateWarTokenReceived(int level) { HandleReceiveReward(level); }

  const std::vector<const WarTokenPrototype*>& WarTokenList() const { return m_Levels; }
  // Whether a level is reached, and whether all that it offers the player was taken.
  bool IsShowBtn(int level) const { return level <= CurLevel; }
  bool OnReceive(int level) const;
  PrizeState GetRewardState(int level, bool isAdvance) const {
    return StateOf(level, IsShowBtn(level), isAdvance);
  }
  // What the next level takes; 0 when there is none.
  int MaxExp() const;

 private:
  std::vector<const WarTokenPrototype*> m_Levels;
};

}  // namespace game
