#pragma once

#include <optional>

#include "battle/sim/unit/UnitInstance.h"

namespace game {

// One blow, or one heal: then the amount is what is healed.
struct DamageInstance {
  float Amount = 0;  // positive in both cases
  DamageType Type = DamageType::physical;
  UnitInstance* Attacker = nullptr;  // may be none
  UnitInstance* Target = nullptr;
  bool IsCritical = false;
  bool IsReflected = false;  // sent back by the one who was to be hit; that happens once
  bool BypassesShields = false;
  bool IsOverTime = false;  // nobody strikes: it burns, or poison works
};

struct DamageResult {
  float Done = 0;       // taken from shields and life together; negative when healed
  float Mitigated = 0;  // by resistances
  float Reflected = 0;  // sent back to the attacker
  bool IsCritical = false;
  bool IsStoppedByPointShield = false;
};

struct AttackOptions {
  float Multiplier = 1;
  bool ForceCritical = false;
  float CriticalMultiplier = 1;    // of the chance
  std::optional<DamageType> Type;  // in place of the attacker's own
};

// The one place where life and shields change because of a hit or a heal.
class DamageUtils {
 public:
  // A blow of the unit's own strength.
  static DamageResult ApplyUnitDamage(UnitInstance* unit, UnitInstance* target,
                                      const AttackOptions& attack = {});
  // A set amount in its name, never critical.
  static DamageResult ApplyUnitDamageExternal(UnitInstance* unit, UnitInstance* target, float amount,
                                              std::optional<DamageType> type = {});
  static DamageResult ApplyDamage(DamageInstance damage);
  // What it would do, without doing it.
  static DamageResult GetAppliedDamage(const DamageInstance& damage);

  // Told of everything that was applied, also of what did nothing. For those who show or count it.
  static engine::Event<const DamageInstance&, const DamageResult&>& OnApplied();
};

}  // namespace game
