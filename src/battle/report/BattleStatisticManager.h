#pragma once

#include "battle/report/BattleReport.h"
#include "foundation/Singleton.h"

namespace game {

class UnitInstance;
struct DamageInstance;
struct DamageResult;
struct GameEndedEvent;
struct GameStartedEvent;
struct UnitSpawnedEvent;

// Counts what units do, for who balances them. In developer builds each battle that is played leaves a table
// in the folder "BattleStatisticSave", and beside it the battle itself; the simulator joins many battles in
// one:
//   statistics.CreateNewReportFile();
//   statistics.Init();
//   …  // fights; each one is added to AggregateReport
//   statistics.SaveAggregateReport();
//   statistics.CleanUp();
class BattleStatisticManager final : public Singleton<BattleStatisticManager> {
 public:
  // Whether it records the battles that are played. The simulator says itself what it wants.
  bool IsReportingBattleStatistic = true;
  bool SavesEachBattle = true;

  // From now on it counts.
  void Init();
  void CleanUp();
  BattleReport CurrentReport, AggregateReport;
  int BattleCount = 0;

  void ReportSpecialActivation(const UnitInstance& unit);

  // --- The table ---
  void CreateNewReportFile();
  void SaveAggregateReport();
  void Append(const std::string& text) const;
  std::string CurrentCsvPath;

  void OnCreate() override;

 private:
  void OnGameStarted(const GameStartedEvent& event);
  void OnGameEnded(const GameEndedEvent& event);
  void OnUnitSpawned(const UnitSpawnedEvent& event);
  void OnDamage(const DamageInstance& damage, const DamageResult& result);
  UnitPerformance& Of(const UnitInstance& unit);
  engine::Routine Record();

  bool m_IsStarted = false, m_IsNormalBattle = false;
  float m_AggregateDuration = 0;
};

}  // namespace game
