/*
 * Turns the abilities of an army's relic suits into bonuses. AddRelics makes one instance for each
 * ability that a suit's stars give, and the row's type decides which hook acts: on resources,
 * costs and cooldowns before the fight, on a unit's Relics rates as it spawns, on a hero's
 * arrival, or on the damage of a hit. The meaning of a parameter changes with the type, so each
 * case must be read with its own row layout.
 */
#include "battle/sim/RelicAbilityPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyBonus.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/unit/DamageUtils.h"
#include "engine/scene/Battle.h"
#include "model/RelicSuitData.h"
#include "model/UnitInventoryItem.h"

namespace game {

namespace {

// The most cards of one race.
int LargestRaceCount(const ArmyInstance& army) {
  std::map<Race, int> counts;
  int largest = 0;
  // The map starts each race at 0, and the maximum is kept while counting: three humans and two
  // orcs give 3, and no cards give 0.
  for (const auto& card : army.UnitsDatas()) largest = std::max(largest, ++counts[card->Prototype()->Race]);
  return largest;
}

// An ability of a suit of relics that has enough stars.
class RelicInstance final : public ArmyBonus {
 public:
  explicit RelicInstance(const RelicAbilityPrototype& row) : m_Row(row) {}

  void ModifyArmyInitData(ArmyInstance& army) const override {
    switch (Type()) {
      case ERelicType::INIT_POWER:
        // Set, not added: whatever an earlier bonus put into CurrentResources is lost, so the
        // order of the bonuses matters.
        army.CurrentResources = 190;
        return army.SetResourceTier(army.CurrentResourceIndex + 1);
      case ERelicType::POWER_RATE:
        // The first parameter says whose income changes: 1 for this army's, 2 for its enemy's.
        if (Param(0) == 1) army.ResourceRelicRate += Rate(1);
        if (Param(0) == 2) army.EnemyResourceRelicRate += Rate(1);
        return;
      case ERelicType::UNIT_TYPE_CD_RATE:
        // A race of 0 means all races here, but the unit type must always match.
        for (const auto& card : army.UnitsDatas())
          if ((Param(0) == 0 || IsOfRace(*card->Prototype())) && IsOfType(*card->Prototype()))
            army.TryAddUnitCoolDownModify(card->Prototype(), Param(2));
        return;
      case ERelicType::REDUCE_UNIT_COST:
        // 0 has no special meaning for the race here, unlike for the cooldown above.
        for (const auto& card : army.UnitsDatas())
          if (IsOfRace(*card->Prototype()) && IsOfType(*card->Prototype())) card->ModifyUnitCost(Param(2));
        return;
      default:
        return;
    }
  }

  void ModifySpawn(UnitInstance& unit) const override {
    const UnitPrototype& row = *unit.Prototype;
    UnitBonuses& bonuses = unit.Relics;
    switch (Type()) {
      case ERelicType::TOWER_CD_RATE:
        // AttackSpeed is replaced while the rates below add up, so two such abilities on one tower
        // don't sum.
        if (row.UnitType == UnitType::Tower && (Param(0) == 0 || IsOfRace(row)))
          bonuses.AttackSpeed = Rate(1);
        return;
      case ERelicType::UNIT_ATTR_ADD_RATE:
        if (!IsOfRace(row)) return;
        // The second parameter picks the attribute, 1 for attack and 2 for life, and the third is
        // the rate.
        if (Param(1) == 1) bonuses.Attack += Rate(2);
        if (Param(1) == 2) bonuses.HP += Rate(2);
        return;
      case ERelicType::MULT_CAMP_ADD:
        if (!HasManyOfOneRace(*unit.Army())) return;
        bonuses.Attack += Rate(1);
        bonuses.HP += Rate(2);
        return;
      case ERelicType::MULT_CAMP_ATTRADD:
        if (!HasManyOfOneRace(*unit.Army())) return;
        bonuses.DamageAddition += Rate(1);
        bonuses.DamageReduction += Rate(2);
        return;
      default:
        return;
    }
  }

  void OnSpawned(UnitInstance& unit) const override {
    if (Type() == ERelicType::ROAR && unit.Prototype->UnitType == UnitType::Hero && IsOfRace(*unit.Prototype))
      Roar(*unit.Army(), unit.Prototype->Race);
  }

  int GetDamageAddRate(const DamageInstance& damage) const override {
    // The first parameter is the attacker's race and the second the target's. The type is tested
    // first, so Attacker and Target are read only for this ability, which needs both. The result
    // is the table's whole number, not divided by 1000 as rates are.
    bool isMeant = Type() == ERelicType::CAMP_DAMAGE && IsOfRace(*damage.Attacker->Prototype) &&
                   static_cast<int>(damage.Target->Prototype->Race) == Param(1);
    return isMeant ? Param(2) : 0;
  }

 private:
  // A hero's arrival has an effect that depends on his race.
  void Roar(ArmyInstance& army, Race race) const {
    const auto& soldiers = army.SoldiersDatas();
    switch (race) {
      case Race::human:
        // The parameter counts draws, not soldiers. A card may be drawn again, and a draw that
        // hits a card of another type is spent: 3 draws with one such card bring 2 soldiers. The
        // test for an empty list also keeps Next from being asked for a number out of none.
        for (int i = 0; i < Param(1) && !soldiers.empty(); ++i) {
          int drawn = engine::Battle::Random().Next(static_cast<int>(soldiers.size()));
          const UnitPrototype* row = soldiers[static_cast<size_t>(drawn)]->Prototype();
          if (row->UnitType == UnitType::Unit)
            army.SpawnUnit(row, army.UnitLevel(row), {.IgnoreCost = true, .ResetCooldown = false});
        }
        return;
      case Race::orc:
        army.StartFrenzyModeNew(static_cast<float>(Param(1)), 1);
        return;
      case Race::elf:
        return army.HealAllUnit(Param(1));
      case Race::evil:
        // Moves the tower's last shot far into the past, so that its waiting time is over.
        if (UnitInstance* tower = army.TowerUnit()) tower->LastAttack = UnitInstance::LongAgo;
        return;
      case Race::ice:
        return army.OppositeArmy()->SufferSkill("Freeze", static_cast<float>(Param(1)));
      default:
        return;
    }
  }

  ERelicType Type() const { return static_cast<ERelicType>(m_Row.Type); }
  int Param(size_t index) const { return index < m_Row.Param.size() ? m_Row.Param[index] : 0; }
  float Rate(size_t index) const { return static_cast<float>(Param(index)) / 1000; }
  bool IsOfRace(const UnitPrototype& unit) const { return static_cast<int>(unit.Race) == Param(0); }
  bool IsOfType(const UnitPrototype& unit) const { return static_cast<int>(unit.UnitType) == Param(1); }
  // An army with Flip set never qualifies. For the other, a parameter of 4 needs at least four
  // cards of any one race; the cards are counted anew at each spawn.
  bool HasManyOfOneRace(const ArmyInstance& army) const {
    return !army.Flip && LargestRaceCount(army) >= Param(0);
  }

  // Not owned: the row must outlive the bonus.
  const RelicAbilityPrototype& m_Row;
};

}  // namespace

void AddRelics(const ArmySupport& support, ArmyBonuses& bonuses) {
  for (const auto& [id, suit] : support.Relics)
    for (const RelicAbilityPrototype* row : suit->StarAbilities())
      bonuses.push_back(std::make_unique<RelicInstance>(*row));
}

}  // namespace game
