#pragma once

#include "battle/sim/driver/PickupType.h"
#include "battle/sim/driver/PlayerMove.h"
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
// By the player's move, after a defeat or from the beginning. Whoever shows the battle listens with a
// priority of LOW: by then it runs again.
struct PlayerReviveEvent {
  bool IsRestart;
};

struct UnitSpawnedEvent {
  UnitInstance* Unit;
};
// Its life is over, and its body still falls.
struct UnitDeadEvent {
  UnitInstance* Unit;
};
// Its body has gone, too.
struct UnitDestroyedEvent {
  UnitInstance* Unit;
};
// Somebody lost life or shields, or was healed.
struct DamageStatisticEvent {
  DamageInstance Damage;
  float Lost;  // negative when healed
};

// An effect has not taken hold of it.
struct UnitResistedEvent {
  UnitInstance* Unit;
};

// The mind of the player's army has done what he could have done with a button.
struct AutoPlayEvent {
  PlayerMoveKind Kind;
  float Value;  // as in a PlayerMove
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
struct PickupCollectedEvent {
  PickupType Type;
};

// --- What is only seen or heard. Whoever shows the battle listens ---

// PlayVfxEvent.h has an effect at a place. This is one on a unit, as long as a buff lasts.
struct PlayBuffVfxEvent {
  ActiveBuff* Buff;
};
struct FlashUnitEvent {
  UnitInstance* Unit;
  engine::Color Color;
  float Seconds;
};
struct ShakeCameraEvent {
  float X;  // where on the road it happens
  float Duration, Intensity, Period;
  float FallOffStartAt, FallOffWidth;  // how far away it becomes less, and until where
};
struct BattleSoundEvent {
  std::string Sound;
  engine::Ref<engine::SceneObject> Source;
  float Decibels, Delay;
  bool IsDelayInRealTime = false;  // else in that of the game
};

}  // namespace game
