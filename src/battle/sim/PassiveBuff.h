#pragma once

#include "engine/core/EnumTable.h"

namespace game {

ENUM(BuffType, AttackRate = 1, AttackRange, MovementSpeed, Nontargetable, Invulnerable, PointShield,
     AttackSpeed, CritChance, ManaPickupSpawnChance, FrenzyPickupSpawnChance, CharmPickupSpawnChance,
     RepulsePickupSpawnChance, FreezePickupSpawnChance, IncomingDamageScalar, GoldPickupSpawnChance,
     DamageReflection, LastStand, PointCrit, Taunted, UnitPickupSpawnChance, MaxLife,
     TimePickupSpawnChance = 25, ScorePickupSpawnChance, ResistElectricity = 30, ResistFire, ResistIce,
     ResistPhysical, ResistPoison, ResistRadiation, ResistSonic, ResistSpirit, ResistHeal, ResistMagic,
     ResistCharm = 50, ResistContagion, ResistKnockback, ResistDoT, ResistStun, ResistSlow, ResistRoot,
     ResistFear, ResistTaunt, ResistDisplacement, AmpDamage = 100, BossDamageReduction, EnvironmentMoveSpeed,
     DamageAddPercent, DamageReducePercent, CriticalDamage, Tenacity, AttackRateAdd, AttackSpeedAdd,
     MoveSpeedAdd);

// A change of one number of a unit.
struct PassiveBuff {
  game::BuffType BuffType;
  float ExpireTime = -1;  // in seconds of game time; never when negative
  float Value = 0;
};

}  // namespace game
