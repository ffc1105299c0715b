/*
 * Gathers what units do from events and writes it as tables. The start of a battle lays out
 * CurrentReport, spawns and hits fill it through Of, and the end adds it to AggregateReport and
 * appends it to the file. Nothing is counted except between Init and CleanUp. For a normal battle
 * the manager calls both itself, at the start and at the end; otherwise the caller does, and can
 * join many battles in one aggregate.
 */
#include "battle/report/BattleStatisticManager.h"

#include "battle/report/BattleRecording.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/DamageUtils.h"
#include "battle/sim/unit/UnitInstance.h"
#include "data/GameConfig.h"
#include "engine/core/DateTime.h"
#include "engine/core/Format.h"
#include "engine/io/Files.h"
#include "foundation/EventManager.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "settings/CheatsData.h"

namespace game {

MANAGER(BattleStatisticManager)

void BattleStatisticManager::OnCreate() {
  Singleton::OnCreate();
  EventManager::AddListener<&BattleStatisticManager::OnGameStarted>(this);
  // Before the screen, which lets the units move on (to their victory or defeat) when it hears of the end.
  EventManager::AddListener<&BattleStatisticManager::OnGameEnded>(this, EventManager::HIGH);
  EventManager::AddListener<&BattleStatisticManager::OnUnitSpawned>(this);
}

void BattleStatisticManager::Init() {
  // Without this a second Init would bind OnDamage twice and count each hit double.
  CleanUp();
  m_IsStarted = true;
  DamageUtils::OnApplied() += engine::Bind<&BattleStatisticManager::OnDamage>(this);
}

void BattleStatisticManager::CleanUp() {
  // The flag tells whether OnDamage is bound, so a repeated call unbinds nothing. The reports are
  // cleared in any case: whoever wants the aggregate has to save it before.
  if (std::exchange(m_IsStarted, false))
    DamageUtils::OnApplied() -= engine::Bind<&BattleStatisticManager::OnDamage>(this);
  CurrentReport = AggregateReport = {};
  BattleCount = 0;
  m_AggregateDuration = 0;
}

// --- What it counts ---

// With a line for each card, also for those that nobody calls.
static ArmyPerformance BeginReport(const ArmyPrototype& army) {
  ArmyPerformance report{.Name = army.Id};
  std::vector<std::string> cards = {army.TowerUnit, army.HeroUnit};
  cards.insert(cards.end(), army.Units.begin(), army.Units.end());
  // The tower and the hero may be unnamed and then get no line. A card that is listed twice still
  // has one line, since the id is the key.
  for (const std::string& card : cards)
    if (!card.empty()) report.Units.Set(card, {});
  return report;
}

void BattleStatisticManager::OnGameStarted(const GameStartedEvent&) {
  m_IsNormalBattle =
      IsReportingBattleStatistic && CheatsData::IsCheatable() && GameConfig::Get().StoreBattleStatistic;
  if (m_IsNormalBattle) {
    Init();
    CreateNewReportFile();
  }
  const StageManager& stage = *StageManager::Instance();
  // This has to follow Init, which empties CurrentReport. AggregateReport is left alone, so it
  // grows over several battles.
  CurrentReport = {.Player = BeginReport(stage.PlayerArmy->Prototype),
                   .Enemy = BeginReport(stage.EnemyArmy->Prototype)};
}

void BattleStatisticManager::OnGameEnded(const GameEndedEvent& event) {
  const BattleInstance* battle = StageManager::FindBattle();
  if (!battle) return;
  // One that is revived ends again, and is recorded anew.
  if (m_IsNormalBattle) engine::Files::Write(CurrentCsvPath + ".json", BattleRecording::Take().Write());
  // The first end of a normal battle has already called CleanUp, so when a revived one ends again
  // only its recording is rewritten, and the table keeps the first count.
  if (!m_IsStarted) return;
  ++(event.PlayerWon ? CurrentReport.Player : CurrentReport.Enemy).BattleWon;
  ++CurrentReport.Player.BattlePlayed;
  ++CurrentReport.Enemy.BattlePlayed;
  CurrentReport.GameDuration = battle->GameDuration();

  ++BattleCount;
  // The sum is kept apart because the report holds only the mean: durations of 60 and 90 give 150
  // / 2 = 75.
  m_AggregateDuration += CurrentReport.GameDuration;
  AggregateReport.Player.Add(CurrentReport.Player);
  AggregateReport.Enemy.Add(CurrentReport.Enemy);
  AggregateReport.GameDuration = m_AggregateDuration / static_cast<float>(BattleCount);

  if (SavesEachBattle) Append(CurrentReport.ToCsv(engine::Format("Battle-{0}", BattleCount)));
  // Comes last, since it clears the report that has just been appended.
  if (m_IsNormalBattle) CleanUp();
}

// The unit must have an army; the callers check that. A unit that was not among the cards gets its
// line here, at its first count.
UnitPerformance& BattleStatisticManager::Of(const UnitInstance& unit) {
  return (unit.Army()->IsPlayer ? CurrentReport.Player : CurrentReport.Enemy).Units[unit.Prototype->Id];
}

void BattleStatisticManager::OnUnitSpawned(const UnitSpawnedEvent& event) {
  if (!m_IsStarted || !event.Unit->Army()) return;
  ++Of(*event.Unit).SpawnCount;
  const ArmyInstance& army = *event.Unit->Army();
  int& most = (army.IsPlayer ? CurrentReport.Player : CurrentReport.Enemy).MaxUnitAlive;
  most = std::max(most, army.GetAliveUnitsCount());
}

void BattleStatisticManager::OnDamage(const DamageInstance& damage, const DamageResult& result) {
  const UnitInstance *attacker = damage.Attacker, *target = damage.Target;
  if (attacker && !attacker->Army()) attacker = nullptr;
  // A target without an army drops the whole hit, for the attacker too; an attacker without one is
  // merely left out, and the target's side still counts.
  if (!target->Army()) return;
  // The sign tells harm from healing: 40 adds to DamageTaken, -40 adds 40 to HealTaken, and 0 goes
  // to the damage.
  UnitPerformance& victim = Of(*target);
  (result.Done >= 0 ? victim.DamageTaken : victim.HealTaken) += std::abs(result.Done);
  // Looked up after the hit has been applied. A hit that fells its target counts as a death, and
  // what was mitigated of it is not added.
  bool hasFallen = !target->IsAliveAndViewable();
  if (hasFallen)
    ++victim.Death;
  else if (damage.Type == DamageType::physical)
    victim.PhysicalMitigation += result.Mitigated;
  else if (damage.Type == DamageType::magic)
    victim.MagicMitigation += result.Mitigated;
  if (!attacker) return;
  // The victim's line is finished by now, as Of may add a line to the same map.
  UnitPerformance& dealer = Of(*attacker);
  (result.Done >= 0 ? dealer.DamageDeal : dealer.HealDeal) += std::abs(result.Done);
  dealer.Kill += hasFallen;
}

void BattleStatisticManager::ReportSpecialActivation(const UnitInstance& unit) {
  if (m_IsStarted && unit.Army()) ++Of(unit).SpecialActivations;
}

// --- The table ---

void BattleStatisticManager::CreateNewReportFile() {
  std::string path = engine::Files::PersistentFolder() + "/BattleStatisticSave/" +
                     engine::DateTime::Now().ToText("yyyy-MM-dd_HH-mm-ss");
  CurrentCsvPath = path + ".csv";
  // Names go down to the second, so a second file within it gets a number: first "(2)", then
  // "(3)".
  for (int number = 2; engine::Files::Exists(CurrentCsvPath); ++number)
    CurrentCsvPath = engine::Format("{0}({1}).csv", path, number);
  engine::Files::Write(CurrentCsvPath, BattleReport::CsvHeader());
  LoggerHelper::Info("Create BattleReport Csv at " + CurrentCsvPath);
}

void BattleStatisticManager::SaveAggregateReport() {
  Append(AggregateReport.ToCsv("Aggregate"));
}

void BattleStatisticManager::Append(const std::string& text) const {
  // Until a report file has been created there is no path, and the text is dropped.
  if (!CurrentCsvPath.empty()) engine::Files::Append(CurrentCsvPath, text);
}

}  // namespace game
