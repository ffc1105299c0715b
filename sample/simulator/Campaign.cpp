#include "simulator/Campaign.h"

#include "battle/report/BattleRecording.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/scene/Battle.h"
#include "engine/scene/FrameLoop.h"
#include "features/campaign/StoryStages.h"

namespace simulator {

using namespace game;

namespace {

constexpr float LongestBattle = 300;

void SetLevels(ArmyPrototype& army, int soldiers, int hero, int tower) {
  army.UnitLevels.assign(army.Units.size(), std::max(soldiers, 1));
  army.HeroLevel = std::max(hero, 1);
  army.TowerLevel = std::max(tower, 1);
}

// As the sample's server sends it.
ArmyPrototype EnemyOf(const PvEBattlePrototype& battle) {
  ArmyPrototype army;
  size_t place = 0;
  for (const auto& [unit, level, star] : StoryEnemies(battle)) {
    if (unit == battle.Hero) {
      army.HeroUnit = unit;
      army.HeroLevel = level;
    } else if (unit == battle.Tower) {
      army.TowerUnit = unit;
      army.TowerLevel = level;
    } else if (place < army.Units.size()) {
      army.Units[place] = unit;
      army.UnitLevels[place++] = level;
    }
  }
  return army;
}

int CountDecisions(const StageManager& stage) {
  int count = stage.CurrentBattle->PlayerResUpgradeMap.Size();
  for (const auto& [unit, spawned] : stage.CurrentBattle->PlayerUnitSpwanMap)
    if (stage.PlayerArmy->GetIndexOfUnit(unit) >= 0) count += spawned;
  const UnitInstance* tower = stage.PlayerArmy->TowerUnit();
  return count + (tower ? tower->AbilityCostIndex : 0);
}

// Above 0, the player's people stand nearer to the enemy's tower than the enemy's to his.
float FrontOf(const StageManager& stage) {
  float front = 0;
  for (const ArmyInstance* army : {stage.PlayerArmy.Get(), stage.EnemyArmy.Get()}) {
    float farthest = army->SpawnLocation.x, direction = army->Flip ? -1 : 1;
    for (const UnitInstance* unit : army->FindUnits([](const UnitInstance& unit) { return unit.View(); }))
      farthest = std::max(farthest * direction, unit->PositionX() * direction) * direction;
    front += farthest;
  }
  return front;
}

}  // namespace

std::vector<StageAims> ReadAims() {
  std::vector<StageAims> stages;
  for (const engine::Json& row : engine::Json::Parse(engine::Files::Read("sample/simulator/campaign.json"))) {
    StageAims& stage = stages.emplace_back();
    stage.Stage = row.Text("stage");
    stage.Battle = row.Text("battle");
    stage.Level = row.Int("level");
    stage.Squad.HeroUnit = row.Text("hero");
    stage.Squad.TowerUnit = "lanternkeep_01";
    stage.Squad.Units.clear();
    for (const engine::Json& soldier : row["soldiers"]) stage.Squad.Units.push_back(soldier.AsText());
    for (const auto& [squad, levels] : Squads) stage.Wins[squad] = row.Int(squad);
    stage.Seconds = row.Int("seconds");
    stage.TowerLeft = row.Int("tower");
    stage.Decision = row.Float("decision");
  }
  return stages;
}

Outcome Fight(const StageAims& aims, int levelsAbove, uint64_t seed, const std::string& file) {
  StageManager& stage = *StageManager::Instance();
  const PvEBattlePrototype& row = *PvEBattles.Find(aims.Battle);
  stage.BuildBattle({game::BattleType::Story, 0, 0, 0}, row, 0, seed);
  ArmyPrototype squad = aims.Squad;
  int level = aims.Level + levelsAbove;
  SetLevels(squad, level, level, level);
  stage.SetArmies(engine::Make<ArmyInstance>(squad, true), engine::Make<ArmyInstance>(EnemyOf(row), false));
  stage.BuildField();
  stage.StartGame();
  stage.Play(PlayerMoveKind::AutoPlayOn);

  constexpr int stepsASecond = 80;
  int turns = 0;
  bool isAhead = true;
  const BattleInstance& battle = *stage.CurrentBattle;
  while (battle.IsRunning && battle.GameDuration() < LongestBattle) {
    engine::Battle::Current()->Step();
    if (engine::Battle::Current()->StepCount() % stepsASecond) continue;
    float front = FrontOf(stage);
    if (std::abs(front) <= 4 || (front > 0) == isAhead) continue;
    isAhead = !isAhead;
    ++turns;
  }
  const UnitInstance* tower = stage.PlayerArmy->TowerUnit();
  Outcome outcome{battle.Win,
                  !battle.IsRunning,
                  battle.GameDuration(),
                  tower ? std::max(tower->LifeAsPercent(), 0.f) : 0,
                  CountDecisions(stage),
                  turns};
  if (!file.empty()) engine::Files::Write(file, BattleRecording::Take().Write());
  stage.Cleanup();
  engine::FrameLoop::Advance(engine::Battle::StepTime);  // its memory goes with the frame
  return outcome;
}

}  // namespace simulator
