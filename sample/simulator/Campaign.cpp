#include "simulator/Campaign.h"

#include <random>

#include "battle/report/BattleRecording.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleRows.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/scene/Battle.h"
#include "engine/scene/FrameLoop.h"
#include "features/campaign/MainStoryPrototype.h"
#include "features/campaign/StoryStages.h"

namespace simulator {

using namespace game;

namespace {

constexpr float LongestBattle = 300;
constexpr int StepsASecond = 80, SecondsOfSlowHand = 8;

// As the sample's server sends it.
ArmyPrototype EnemyOf(const PvEBattlePrototype& battle, int defeats) {
  ArmyPrototype army;
  size_t place = 0;
  for (const auto& [unit, level, star] : StoryEnemies(battle, defeats)) {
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

void TapWhatGlows(StageManager& stage, std::mt19937_64& choice) {
  const ArmyInstance& army = *stage.PlayerArmy;
  std::vector<std::pair<PlayerMoveKind, int>> glowing;
  for (int index = 0; index <= army.SlotCount(); ++index)
    if (const UnitPrototype* card = army.UnitPrototype(index); card && army.CanSpawnUnit(card))
      glowing.emplace_back(PlayerMoveKind::SpawnUnit, index);
  if (!stage.CurrentBattle->HasFlag(BattleFlag::LockResourceUpgrade) && army.CanAffordResourceUpgrade())
    glowing.emplace_back(PlayerMoveKind::UpgradeMana, 0);
  if (!stage.CurrentBattle->HasFlag(BattleFlag::LockTowerAbility) && army.CanFireTowerAbility())
    glowing.emplace_back(PlayerMoveKind::FireTower, 0);
  if (glowing.empty()) return;
  const auto& [kind, value] = glowing[choice() % glowing.size()];
  stage.Play(kind, static_cast<float>(value));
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

std::optional<BattleId> PlaceOf(const std::string& battle) {
  for (const MainStoryPrototype& chapter : StoryDatas)
    for (BattleId id{game::BattleType::Story, chapter.Id, 1, 1}; FindStoryArea(id);
         ++id.AreaId, id.StageId = 1)
      for (; const AbstractBattlePrototype* row = BattleRows::Find(id); ++id.StageId)
        if (row->Id == battle) return id;
  return std::nullopt;
}

ArmyPrototype SquadAt(const StageAims& stage, int levelsAbove) {
  ArmyPrototype squad = stage.Squad;
  const int level = std::max(stage.Level + levelsAbove, 1);
  squad.UnitLevels.assign(squad.Units.size(), level);
  squad.HeroLevel = squad.TowerLevel = level;
  return squad;
}

Outcome PlayToEnd(Hand hand, uint64_t seed, const std::string& file) {
  StageManager& stage = *StageManager::Instance();
  stage.BuildField();
  stage.StartGame();
  if (hand == Hand::Attentive) stage.Play(PlayerMoveKind::AutoPlayOn);
  std::mt19937_64 choice(seed);

  int turns = 0;
  bool isAhead = true;
  const BattleInstance& battle = *stage.CurrentBattle;
  while (battle.IsRunning && battle.GameDuration() < LongestBattle) {
    engine::Battle::Current()->Step();
    const int64_t step = engine::Battle::Current()->StepCount();
    if (hand == Hand::Slow && step % (SecondsOfSlowHand * StepsASecond) == 0) TapWhatGlows(stage, choice);
    if (step % StepsASecond) continue;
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
                  turns,
                  stage.PlayerArmy->HeroCount + stage.PlayerArmy->UnitCount};
  if (!file.empty()) engine::Files::Write(file, BattleRecording::Take().Write());
  stage.Cleanup();
  engine::FrameLoop::Advance(engine::Battle::StepTime);  // its memory goes with the frame
  return outcome;
}

Outcome Fight(const std::string& id, const ArmyPrototype& squad, Hand hand, uint64_t seed, int defeats,
              const std::string& file) {
  StageManager& stage = *StageManager::Instance();
  const PvEBattlePrototype& row = *PvEBattles.Find(id);
  stage.BuildBattle({game::BattleType::Story, 0, 0, 0}, row, 0, seed);
  stage.SetArmies(engine::Make<ArmyInstance>(squad, true),
                  engine::Make<ArmyInstance>(EnemyOf(row, defeats), false));
  return PlayToEnd(hand, seed, file);
}

}  // namespace simulator
