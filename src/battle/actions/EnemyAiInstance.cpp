/*
 * Keeps the state of an army's AI and answers the questions its state machine asks. The
 * constructor mixes the rate curves for the difficulty, ties itself to the army and starts a
 * machine if the row wants one. From then on the machine finds its army through an ArmyReference,
 * while the factors for mana and waits follow the battle clock. The scores multiply a unit's base
 * values by weighted factors from its row and its attack range.
 */
#include "battle/actions/EnemyAiInstance.h"

#include "battle/actions/EnemyAiPrototype.h"
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyReference.h"
#include "battle/sim/driver/BattleInstance.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "engine/fsm/Machine.h"
#include "engine/io/Resources.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"

namespace game {

namespace {

// What makes damage and healing comparable with life.
constexpr float StrengthFactor = 5;

// Mixes the two curves entry by entry; what the longer one has beyond the shorter is dropped. Easy
// 2 and hard 4 at difficulty 0.25 give 2.5.
std::vector<float> Between(const std::vector<float>& easy, const std::vector<float>& hard, float difficulty) {
  std::vector<float> values(std::min(easy.size(), hard.size()));
  for (size_t i = 0; i < values.size(); ++i) values[i] = glm::mix(easy[i], hard[i], difficulty);
  return values;
}

// The factor (at least 1) with a weight: 0 gives 1, 1 gives all of it.
float Weigh(float factor, float weight) {
  // A factor of 3 with weight 0.5 gives 2. A factor below 1 is treated as 1, so it can never lower
  // a score.
  return 1 + (std::max(factor, 1.f) - 1) * engine::Clamp(weight, 0, 1);
}

// An attack range without a row is neutral: its factor is 1.
float RangeFactor(const UnitPrototype& unit, float rangeK) {
  const AttackRangePrototype* range = AttackRanges.Find(unit.AttackRange);
  return Weigh(range ? range->AiValue : 1, rangeK);
}

}  // namespace

EnemyAiInstance::EnemyAiInstance(const EnemyAiPrototype* row, BattleInstance* battle, ArmyInstance* army,
                                 float difficulty)
    : Prototype(row),
      Battle(battle),
      Army(army),
      Difficulty(engine::Clamp(difficulty, 0, 1)),
      SpawnUnitTimeStamp(engine::Battle::Time()),
      UpgradeManaTimeStamp(engine::Battle::Time()) {
  m_SpawnableUnits.fill(true);
  const GameConfig& config = GameConfig::Get();
  m_ResourceRates = Between(config.PveSmartDifficultyAiResourceRateKEasy,
                            config.PveSmartDifficultyAiResourceRateKHard, Difficulty);
  m_Cooldowns =
      Between(config.PveSmartDifficultyAiCooldownKEasy, config.PveSmartDifficultyAiCooldownKHard, Difficulty);
  // Done before the row is checked, so an army without a row still has an AI to ask, only without
  // a machine.
  army->Ai = this;
  if (!row || !row->ShouldLogicRun) return;
  ReplaceFSM(engine::Resources::Find<engine::SceneObject>(row->FSM));
}

// The old machine goes first, so two never run for one army. With null the army is left without
// one.
void EnemyAiInstance::ReplaceFSM(const engine::SceneObject* machine) {
  Destroy(FSM);
  FSM = nullptr;
  if (!machine) return;
  FSM = engine::Instantiate(machine, engine::Battle::Current()->Host());
  FSM->Add<ArmyReference>()->Army = Army;
}

// Only reports whether a machine exists and is on; Resume is what switches it on.
bool EnemyAiInstance::Enable() const {
  return FSM && FSM->Get<engine::fsm::Machine>()->IsOn();
}

void EnemyAiInstance::Pause() {
  if (FSM) FSM->Get<engine::fsm::Machine>()->SetEnabled(false);
}

void EnemyAiInstance::Resume() {
  if (FSM) FSM->Get<engine::fsm::Machine>()->SetEnabled(true);
}

void EnemyAiInstance::Cleanup() {
  Destroy(FSM);
  FSM = nullptr;
  // From here on CanSpawnUnit for a prototype answers no, as it needs the army.
  Army = nullptr;
}

float EnemyAiInstance::AtThisTime(const std::vector<float>& factors) const {
  constexpr int seconds = 15;
  if (factors.empty()) return 1;
  // With three factors, second 14 uses the first, second 15 the second, and everything from second
  // 30 on the last. An empty list gives 1, which changes nothing.
  int step = engine::TruncateToInt(Battle->GameDuration()) / seconds;
  return factors[static_cast<size_t>(engine::Clamp(step, 0, static_cast<int>(factors.size()) - 1))];
}

float EnemyAiInstance::ResourceRateK() const {
  return AtThisTime(m_ResourceRates);
}

float EnemyAiInstance::CooldownK() const {
  return AtThisTime(m_Cooldowns);
}

void EnemyAiInstance::SetSpawnable(int index, bool isSpawnable) {
  if (index >= 0 && index < static_cast<int>(m_SpawnableUnits.size()))
    m_SpawnableUnits[static_cast<size_t>(index)] = isSpawnable;
}

bool EnemyAiInstance::CanSpawnUnit(int index) const {
  return index >= 0 && index < static_cast<int>(m_SpawnableUnits.size()) &&
         m_SpawnableUnits[static_cast<size_t>(index)];
}

bool EnemyAiInstance::CanSpawnUnit(const UnitPrototype* unit) const {
  // The index from the army goes through the range check of the other overload, so one outside the
  // array means no.
  return unit && Army && CanSpawnUnit(Army->GetIndexOfUnit(unit));
}

float EnemyAiInstance::CalcUnitRangeLife(const UnitPrototype& unit, float rangeK, float aiK) const {
  return RangeFactor(unit, rangeK) * Weigh(unit.AiLifeK, aiK) * static_cast<float>(unit.BaseLife);
}

float EnemyAiInstance::CalcUnitRangeDPS(const UnitPrototype& unit, float rangeK, float aiK) const {
  // A unit scores either here or in CalcUnitRangeHPS, never in both, since BaseDPS holds healing
  // for healers.
  if (unit.DamageType == DamageType::heal) return 0;
  // A BaseDPS of 10 with a neutral range and AiDamageK 2 at weight 0.5 scores 1 * 1.5 * 10 * 5 =
  // 75.
  return RangeFactor(unit, rangeK) * Weigh(unit.AiDamageK, aiK) * unit.BaseDPS * StrengthFactor;
}

float EnemyAiInstance::CalcUnitRangeHPS(const UnitPrototype& unit, float rangeK, float aiK) const {
  if (unit.DamageType != DamageType::heal) return 0;
  return RangeFactor(unit, rangeK) * Weigh(unit.AiHealK, aiK) * unit.BaseDPS * StrengthFactor;
}

}  // namespace game
