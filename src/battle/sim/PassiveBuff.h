#pragma once

#include "engine/core/EnumTable.h"
#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

namespace game {

class UnitInstance;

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
  double ExpireTime = -1;  // by the battle's clock; never when negative
  float Value = 0;         // of a PointShield or a PointCrit: the blows that it is good for
  engine::Ref<UnitInstance> Caster;
  engine::Ref<engine::SceneObject> VFXObject;  // shown as long as it lasts
};

}  // namespace game
