#pragma once

#include "engine/core/OrderedMap.h"
#include "protocol/MessageNames.h"

namespace game {

struct WarTokenPrototype;

// The battle pass of the season: PlayerData::Get().Record<PlayerWarToken>().
class PlayerWarToken {
 public:
  int CurLevel = 0, CurStage = 0;  // the stage is the season
  int64_t CurExp = 0;
  bool IsRecharge = false;  // the paid track is open
  int64_t EndTimer = 0;     // by the server's clock, in milliseconds

  // Replaces what was known of an earlier season.
  void LoadPlayerWarTokenList(const ::BattleTokenInfo& pass);
  void UpdateWarTokenExp(int level, int64_t exp);
  void UpdateWarTokenReceived(int level);

  const std::vector<const WarTokenPrototype*>& WarTokenList() const { return m_Levels; }
  // Whether a level is reached, and whether all that it offers the player was taken.
  bool IsShowBtn(int level) const { return level <= CurLevel; }
  bool OnReceive(int level) const;

 private:
  std::vector<const WarTokenPrototype*> m_Levels;
  std::vector<int> m_NormalReceived, m_HighReceived;  // levels
};

}  // namespace game
