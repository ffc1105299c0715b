#pragma once

#include <memory>
#include <vector>

namespace game {

class ArmyInstance;
class UnitInstance;
struct ArmySupport;
struct DamageInstance;
struct EquipSkillPrototype;
struct UnitPrototype;

// Something that stands by an army in its battle: an ability of its relics, a buff, the weather. The army
// asks it at these moments.
class ArmyBonus {
 public:
  virtual ~ArmyBonus() = default;

  // Once, before the battle.
  virtual void ModifyArmyInitData(ArmyInstance&) const {}
  // A unit comes. Its numbers are made after this.
  virtual void ModifySpawn(UnitInstance&) const {}
  // It has come.
  virtual void OnSpawned(UnitInstance&) const {}
  // For each of its blows, in thousandths.
  virtual int GetDamageAddRate(const DamageInstance&) const { return 0; }
  // What it teaches a unit, or none.
  virtual const EquipSkillPrototype* SkillOf(const UnitPrototype&) const { return nullptr; }
};
using ArmyBonuses = std::vector<std::unique_ptr<const ArmyBonus>>;

// In this order, each in a .cpp of its own.
void AddRelics(const ArmySupport& support, ArmyBonuses& bonuses);
void AddBattleBuffs(const ArmySupport& support, bool isPlayer, ArmyBonuses& bonuses);
void AddGvGBuffs(const ArmySupport& support, ArmyBonuses& bonuses);
void AddEnvironment(const ArmySupport& support, ArmyBonuses& bonuses);

}  // namespace game
