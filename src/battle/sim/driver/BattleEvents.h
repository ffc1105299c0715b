#pragma once

#include "battle/sim/driver/PickupType.h"
#include "battle/sim/unit/DamageUtils.h"

namespace game {

class ActiveBuff;
class ArmyInstance;
class BattleInstance;
struct AbstractBattlePrototype;

// What a battle tells, through EventManager. Those that come from inside it reach their listeners at the end
// of the same step.

// The field stands, and both towers on it.
struct GameLoadedEvent {};
struct GameStartedEvent {
  BattleInstance* Battle;
};
struct GameEndedEvent {
  const AbstractBattlePrototype* Battle;
  bool PlayerWon;
};
// After a defeat, or from the beginning. Whoever shows the battle listens with a priority of LOW: by then it
// runs again.
struct PlayerReviveEvent {
  bool IsRestart;
};

struct UnitSpawnedEvent {
  UnitInstance* Unit;
};
// Its life is over, and its body still falls …
struct UnitDeadEvent {
  UnitInstance* Unit;
};
// … until now.
struct UnitDestroyedEvent {
  UnitInstance* Unit;
};
// Somebody lost life or shields.
struct DamageStatisticEvent {
  DamageInstance Damage;
};
// A blow landed: there is something to hear.
struct PlayImpactFoleyEvent {
  UnitInstance *Attacker, *Target;
  bool Critical;
};

// An effect shall be seen on a unit, for so many seconds; below 0 for its own time.
struct PlayVfxEvent {
  UnitInstance* Unit;
  std::string Name;
  float Seconds;
};
// The same, as long as a buff lasts.
struct PlayBuffVfxEvent {
  ActiveBuff* Buff;
};
struct SpecialUsedEvent {
  UnitInstance* Unit;
};
// An effect has not taken hold of it.
struct UnitResistedEvent {
  UnitInstance* Unit;
};

struct ManaUpgradedEvent {
  ArmyInstance* Army;
  int Level;
};
// A boss of a guild stood up again.
struct GuildBossReviewEvent {
  int BossLv;
};
struct SpawnPickupEvent {
  int64_t Uuid;  // of the card that fell
  const UnitPrototype* Unit;
  engine::Vector3 Position;
  PickupType Type;
  int PieceId;
};

}  // namespace game
