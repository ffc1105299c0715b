/*
 * Puts the weather and ground of a battle on units as they spawn. AddEnvironment makes one bonus
 * for each known id, and its ModifySpawn first asks whether the row's lists name the unit, then
 * either applies a buff from a template or gives the unit another brain. It isn't told whose army
 * it works for, so the side is checked on each unit.
 */
#include "battle/actions/ActiveBuffUtils.h"
#include "battle/sim/BuffPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyBonus.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/factory/PoolHelper.h"
#include "engine/io/Resources.h"
#include "foundation/LoggerHelper.h"

namespace game {

namespace {

// The values are those of the Type column, so new ones belong at the end.
enum class EnvironmentBuffType {
  EBuff_Human_GoldRain = 1,
  EBuff_Orc_Wind,
  EBuff_Elf_Night,
  EBuff_Demon_Volcano,
  EBuff_Ice_Blizzard,
  EBuff_Wind,  // does nothing
  EBuff_Night,
  EBuff_Hot,
  EBuff_Cold,
  EBuff_Area_Mire
};

// A list that names 0 names everybody.
template <class Value>
bool Names(const std::vector<int>& list, Value value) {
  // An empty list names nobody, the opposite of Reaches in BattleBuffs.cpp, and 0 counts at any
  // place in the list.
  return std::any_of(list.begin(), list.end(),
                     [value](int entry) { return entry == 0 || entry == static_cast<int>(value); });
}

// "Rain/GoldRain.template" is GoldRain.
std::string NameOfTemplate(const std::string& path) {
  // Without a slash, find_last_of gives npos, and npos + 1 wraps to 0, so the whole path is kept.
  std::string name = path.substr(path.find_last_of('/') + 1);
  return name.substr(0, name.find('.'));
}

// In the dark it goes its way unseen, with another brain.
void Vanish(UnitInstance& unit) {
  auto* brain = engine::Resources::Find<engine::SceneObject>("battle/brains/Vanish");
  // Leaving before the old brain is despawned lets the unit keep it when the new one isn't found.
  if (!brain) return LoggerHelper::Error("there is no brain for units that vanish");
  PoolHelper::Despawn(unit.LogicFSM);
  unit.LogicFSM = PoolHelper::Spawn(brain->Get<engine::fsm::Machine>(), unit.View());
}

// Weather and ground, on whoever comes.
class EnvironmentInstance final : public ArmyBonus {
 public:
  explicit EnvironmentInstance(const BuffPrototype& row) : m_Row(row) {}

  void ModifySpawn(UnitInstance& unit) const override {
    if (!CanEffectUnit(unit)) return;
    switch (static_cast<EnvironmentBuffType>(m_Row.Type)) {
      case EnvironmentBuffType::EBuff_Human_GoldRain:
      case EnvironmentBuffType::EBuff_Orc_Wind:
      case EnvironmentBuffType::EBuff_Demon_Volcano:
      case EnvironmentBuffType::EBuff_Ice_Blizzard:
        // These types take the buff's name from the row; those further down have a fixed one.
        return Apply(unit, NameOfTemplate(m_Row.FSMPath));
      case EnvironmentBuffType::EBuff_Elf_Night:
      case EnvironmentBuffType::EBuff_Night:
        return Vanish(unit);
      case EnvironmentBuffType::EBuff_Hot:
        return Apply(unit, "HotStunBuff");
      case EnvironmentBuffType::EBuff_Cold:
        return Apply(unit, "BlizzardBuff");
      case EnvironmentBuffType::EBuff_Area_Mire:
        return Apply(unit, "MireBuff");
      default:
        return;
    }
  }

 private:
  bool CanEffectUnit(const UnitInstance& unit) const {
    // All three lists must name the unit. In EffectArmy, 1 is the player's army and 2 the other.
    return Names(m_Row.EffectCamp, unit.Prototype->Race) &&
           Names(m_Row.EffectArmy, unit.Army()->IsPlayer ? 1 : 2) &&
           Names(m_Row.EffecUnitType, unit.Prototype->UnitType);
  }

  void Apply(UnitInstance& unit, const std::string& name) const {
    // Stands in for a time of 0 or less. A row with a duration of 0 and an interval of 5 gets 999
    // and 5; one with no interval has its first tick set so late that a shorter buff ends before
    // it.
    constexpr float always = 999;
    ActiveBuffUtils::ApplyBuff(&unit, &unit, ActiveBuffUtils::FindTemplate(name), {},
                               {.EffectDuration = m_Row.DrutionTime > 0 ? m_Row.DrutionTime : always,
                                .EffectTickDeltaTime = m_Row.IntervalTime > 0 ? m_Row.IntervalTime : always});
  }

  const BuffPrototype& m_Row;
};

}  // namespace

void AddEnvironment(const ArmySupport& support, ArmyBonuses& bonuses) {
  // An id that is listed twice adds two bonuses.
  for (int id : support.Environment)
    if (const BuffPrototype* row = BuffDatas.Find(id))
      bonuses.push_back(std::make_unique<EnvironmentInstance>(*row));
    else
      LoggerHelper::Error("BuffPrototype can't find id=" + std::to_string(id));
}

}  // namespace game
