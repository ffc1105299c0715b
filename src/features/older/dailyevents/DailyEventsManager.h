#pragma once

#include "battle/sim/BattleId.h"
#include "model/FormationData.h"

namespace game {

struct DailyEventPrototype;

// No battle of the server: see BattleMode::Rules::IsPractice.
inline constexpr BattleType DailyEventType = static_cast<BattleType>(101);

// The event of the day: PlayerData::Get().Record<DailyEventsManager>().
class DailyEventsManager {
 public:
  DailyEventsManager();

  const DailyEventPrototype* CurrentEvent = nullptr;  // none when the table has none
  int Lives = 0;
  bool IsChestOwed = false;  // for the last battle
  FormationData EventArmy;   // whom the player sends there
};

}  // namespace game
