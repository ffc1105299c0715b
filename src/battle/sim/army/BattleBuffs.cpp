/*
 * Turns the battle buffs an army brings along into bonuses that act on it. AddBattleBuffs finds
 * the row of each buff, leaves out those meant for the other side, and adds one instance for each
 * time that the buff counts. An instance keeps no state but its row: each hook compares the row's
 * type with the types it serves, so most hooks do nothing for a given buff. Army hooks change
 * resources, spawn hooks change the unit's own BattleBuffs rates, and the hook after a spawn may
 * bring more soldiers or help those already there.
 */
#include "battle/sim/EquipSkillPrototype.h"
#include "battle/sim/RougeBuffPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyBonus.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/scene/Battle.h"
#include "foundation/LoggerHelper.h"
#include "model/HeroData.h"
#include "model/UnitInventoryItem.h"

namespace game {

namespace {

// These are the numbers in the BuffType column, so their order must stay. 4 is left out: a row
// with it matches no hook and has no effect.
enum class EBattleBuffType {
  INIT_POWER = 1,
  REDUCE_CD,
  POWER_SPEEDADD,
  ATTRIBUTE_ADD = 5,
  HERO_INITSPAWN,
  SOLDIER_SKILL1,
  SOLDIER_SKILL2,
  HERO_SKILL
};

int First(const std::vector<int>& list) {
  return list.empty() ? 0 : list[0];
}

// A list of a row names whom the buff reaches; its first entry may mean everybody.
template <class Value>
bool Reaches(const std::vector<int>& list, int everybody, Value value) {
  // An empty list reaches everybody, and the wildcard counts only in first place: with 0 as
  // everybody, {0, 3} reaches all, but {3, 0} only 3 and 0.
  return list.empty() || list[0] == everybody ||
         std::find(list.begin(), list.end(), static_cast<int>(value)) != list.end();
}

// A buff that the player has found on a rogue-like map.
class BattleBuffInstance final : public ArmyBonus {
 public:
  explicit BattleBuffInstance(const RougeBuffPrototype& row) : m_Row(row) {}

  void ModifyArmyInitData(ArmyInstance& army) const override {
    if (Type() == EBattleBuffType::INIT_POWER) {
      army.CurrentResources += 99;
      army.SetResourceTier(army.CurrentResourceIndex + 1);
    } else if (Type() == EBattleBuffType::POWER_SPEEDADD) {
      army.ResourceRelicRate += Rate(0);
    }
  }

  void ModifySpawn(UnitInstance& unit) const override {
    // The row's filters hold for this hook alone; OnSpawned and SkillOf have conditions of their
    // own.
    if (!BuffCanAddition(*unit.Prototype)) return;
    if (Type() == EBattleBuffType::REDUCE_CD) {
      // Set, not added, so a second copy of the buff doesn't make it larger.
      unit.BattleBuffs.AttackSpeed = Rate(0);
    } else if (Type() == EBattleBuffType::ATTRIBUTE_ADD) {
      auto attribute = static_cast<HeroDataKey>(Param(0));
      float* rate = unit.BattleBuffs.Find(attribute);
      // Rates add up, except for MoveSpeed, which starts again from 0. Two copies with 150 give
      // 0.3 for another attribute, but 0.15 for MoveSpeed.
      if (rate) *rate = (attribute == HeroDataKey::MoveSpeed ? 0 : *rate) + Rate(1);
    }
  }

  void OnSpawned(UnitInstance& unit) const override {
    const UnitPrototype& row = *unit.Prototype;
    bool isSoldier = row.UnitType == UnitType::Unit;
    // Happens stands last in these conditions, because it draws from the battle's shared random
    // source. Asked earlier, it would use up a number for units that don't fit and shift all later
    // draws.
    if (Type() == EBattleBuffType::HERO_INITSPAWN && row.UnitType == UnitType::Hero && Happens(0))
      SpawnFirst(*unit.Army(), [&row](const UnitPrototype& soldier) {
        return soldier.Race == row.Race && soldier.UnitType == UnitType::Unit;
      });
    if (Type() == EBattleBuffType::SOLDIER_SKILL1 && isSoldier && Happens(0))
      SpawnFirst(*unit.Army(), [&row](const UnitPrototype& soldier) { return &soldier == &row; });
    // The parameters are the role, the chance, whom it helps and how much; Help reads the last
    // two.
    if (Type() == EBattleBuffType::SOLDIER_SKILL2 && isSoldier &&
        static_cast<int>(row.UnitRole) == Param(0) && Happens(1))
      Help(*unit.Army(), row);
  }

  const EquipSkillPrototype* SkillOf(const UnitPrototype& unit) const override {
    // Only the first id of the list counts here, and an empty list means no hero at all, unlike in
    // Reaches.
    bool isMeant = Type() == EBattleBuffType::HERO_SKILL && !m_Row.EffectBaseId.empty() &&
                   m_Row.EffectBaseId[0] == unit.IntBaseUnitId;
    return isMeant ? EquipSkillDatas.Find(Param(0)) : nullptr;
  }

 private:
  bool BuffCanAddition(const UnitPrototype& unit) const {
    constexpr UnitType types[] = {UnitType::Hero, UnitType::Tower, UnitType::Unit};
    int type = First(m_Row.EffectUnitType);
    // 1 is Hero, 2 Tower and 3 Unit; an empty list or another number lets all types pass.
    if (type >= 1 && type <= 3 && unit.UnitType != types[type - 1]) return false;
    return Reaches(m_Row.EffectCamp, 0, unit.Race) && Reaches(m_Row.EffectJob, -1, unit.UnitRole) &&
           Reaches(m_Row.EffectMoveType, -1, unit.MovementType) &&
           Reaches(m_Row.EffectBaseId, 0, unit.IntBaseUnitId);
  }

  static void SpawnFirst(ArmyInstance& army, engine::FunctionRef<bool(const UnitPrototype&)> condition) {
    for (const auto& card : army.SoldiersDatas())
      if (const UnitPrototype* row = card->Prototype(); condition(*row)) {
        // The soldier comes free, and his card's cooldown isn't started anew by it.
        army.SpawnUnit(row, army.UnitLevel(row), {.IgnoreCost = true, .ResetCooldown = false});
        return;
      }
  }

  // By the role of the soldier who has come: for the whole army, or for the first one of his kind.
  void Help(ArmyInstance& army, const UnitPrototype& row) const {
    std::vector<UnitInstance*> kind =
        army.FindUnits([&row](const UnitInstance& unit) { return unit.Prototype == &row; });
    // Null stands for the whole army. Otherwise it is the first unit that FindUnits gives, which
    // need not be the one who has just come.
    UnitInstance* only = Param(2) == 0 || kind.empty() ? nullptr : kind.front();
    switch (row.UnitRole) {
      case UnitRole::DPS:
        army.StartFrenzyModeNew(static_cast<float>(Param(3)), 1, only);
        return;
      case UnitRole::Tank:
        return army.ShieldAllUnit(Param(3), only);
      case UnitRole::Healer:
        return army.HealAllUnit(Param(3), only);
      default:
        return;
    }
  }

  EBattleBuffType Type() const { return static_cast<EBattleBuffType>(m_Row.BuffType); }
  // Parameters are text in the table; a missing one, or one that isn't a number, counts as 0.
  int Param(size_t index) const {
    return index < m_Row.BuffPara.size() ? std::atoi(m_Row.BuffPara[index].c_str()) : 0;
  }
  float Rate(size_t index) const { return static_cast<float>(Param(index)) / 1000; }
  // The chance is in tenths of a percent: 250 becomes 25, and a draw of 25 or less succeeds. 1000
  // always happens and 0 never, as the lowest draw is 1.
  bool Happens(size_t index) const {
    return engine::Battle::Random().Range(1, 100) <= static_cast<float>(Param(index)) / 10;
  }

  // Not owned: the row must outlive the bonus.
  const RougeBuffPrototype& m_Row;
};

}  // namespace

void AddBattleBuffs(const ArmySupport& support, bool isPlayer, ArmyBonuses& bonuses) {
  for (const ArmySupport::Help& buff : support.BattleBuffs) {
    const RougeBuffPrototype* row = RougeBuffPrototypeDatas.Find(buff.Id);
    if (!row) {
      LoggerHelper::Error("there is no battle buff " + std::to_string(buff.Id));
      continue;
    }
    // 1 is for the player's army only, 2 for the other one only, and anything else, such as an
    // empty list, for both.
    int army = First(row->EffectArmy);
    if ((army == 1 && !isPlayer) || (army == 2 && isPlayer)) continue;
    // Only rows with ActiveType 1 stack: a Number of 3 adds three instances, and 0 still adds one.
    for (int count = row->ActiveType == 1 ? std::max(buff.Number, 1) : 1; count > 0; --count)
      bonuses.push_back(std::make_unique<BattleBuffInstance>(*row));
  }
}

}  // namespace game
