#pragma once

#include <map>
#include <memory>
#include <optional>

#include "battle/sim/BattleId.h"
#include "engine/io/Json.h"
#include "model/FormationData.h"

namespace game {

enum class PickupType : int;
struct DailyEventPrototype;
struct UnitPrototype;

// Beyond those that the messages name.
inline constexpr BattleType DailyEventType = static_cast<BattleType>(101);

// The event of the day: PlayerData::Get().Record<DailyEventsManager>().
class DailyEventsManager {
 public:
  DailyEventsManager();

  const DailyEventPrototype* CurrentEvent = nullptr;  // none when the table has none
  int64_t EventEndTime = 0;                           // by the server's clock
  // Once it is over it begins anew.
  void Validate();

  int Lives = 0;
  int SuccessfulAttempts = 0;

  std::shared_ptr<FormationData> EventArmy;  // whom the player sends there
  // He may come along, and doesn't have to rest.
  bool IsThisUnitAllowed(const UnitPrototype& unit) const;
  // For all who were there, but for the tower.
  void ApplyCooldownToArmy();

  std::optional<PickupType> PickupEquippedForEvent;

  // The chest of a victory. Who leaves before he has opened it finds it again.
  bool IsChestOwed = false;
  void OpenChest();

  engine::Json ToJson() const;
  static DailyEventsManager FromJson(const engine::Json& saved);

 private:
  std::map<std::string, int64_t> m_CooldownUnits;  // who rests, until when
};

}  // namespace game
