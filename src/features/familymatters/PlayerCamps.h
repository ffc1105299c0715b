#pragma once

#include "engine/core/OrderedMap.h"
#include "protocol/MessageNames.h"

namespace game {

struct CampLevelData {
  bool IsOpen = false;
  int WinCount = 0, LostCount = 0;
};

// The levels that the player has reached in each camp: PlayerData::Get().Record<PlayerCamps>().
class PlayerCamps {
 public:
  void UpdateCampInfo(const ::CampInfo& camp);
  // None when the player has not come so far.
  const CampLevelData* GetCampLevelById(int campId, int level) const;

 private:
  engine::OrderedMap<std::pair<int, int>, CampLevelData> m_Levels;  // by camp and level
};

}  // namespace game
