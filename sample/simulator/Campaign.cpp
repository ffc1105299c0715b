/*
 * Plays battles of the story with a simulated player and measures how they went, for comparison
 * with aims read from a file. SquadAt gives the squad of a stage at some level, and Fight builds
 * the battle, sets that squad against the stage's enemies and hands over to PlayToEnd. There the
 * battle is stepped, the Player acts after each step, Front looks at the armies once a second, and
 * an Outcome is gathered before the cleanup. PlayToEnd works on the shared StageManager, so the
 * battle and both armies must be set before it is called.
 */
#include "simulator/Campaign.h"

#include "battle/report/BattleRecording.h"
#include "battle/report/BattleStatisticManager.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/Stars.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleRules.h"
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
constexpr int StepsASecond = 80;

// As the sample's server sends it.
ArmyPrototype EnemyOf(const PvEBattlePrototype& battle, int defeats) {
  ArmyPrototype army;
  size_t place = 0;
  // Throws for a battle that StageOf can't place.
  const BattleId stage = StageOf(battle.Id).value();
  // The enemies come as one flat list. A card is the hero or the tower if the battle's row names
  // it so; the others fill the soldiers' places in their order, and those beyond the last place
  // are dropped.
  for (const auto& [unit, level, star] : Weakened(StoryEnemies(stage), HelpAfter(defeats))) {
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

// With 3 entries in the upgrade map, 10 spawned soldiers of the squad's kinds and a tower whose
// AbilityCostIndex is 2, this gives 15. Spawned units that have no index in the player's army
// don't count.
int CountDecisions(const StageManager& stage) {
  int count = stage.CurrentBattle->PlayerResUpgradeMap.Size();
  for (const auto& [unit, spawned] : stage.CurrentBattle->PlayerUnitSpwanMap)
    if (stage.PlayerArmy->GetIndexOfUnit(unit) >= 0) count += spawned;
  const UnitInstance* tower = stage.PlayerArmy->TowerUnit();
  return count + (tower ? tower->AbilityCostIndex : 0);
}

// Above 0, the player's people stand nearer to the enemy's tower than the enemy's to his.
float FrontOf(const StageManager& stage) {
  // Times direction, farther is larger for both sides; the second multiplication turns it back
  // into a position. A flipped army that starts at 10 with a unit at 4 gives max(-10, -4), so 4.
  // If the other side has got to -1, the front is at 3. An army with no unit in view counts from
  // where it spawns.
  float front = 0;
  for (const ArmyInstance* army : {stage.PlayerArmy.Get(), stage.EnemyArmy.Get()}) {
    float farthest = army->SpawnLocation.x, direction = army->Flip ? -1 : 1;
    for (const UnitInstance* unit : army->FindUnits([](const UnitInstance& unit) { return unit.View(); }))
      farthest = std::max(farthest * direction, unit->PositionX() * direction) * direction;
    front += farthest;
  }
  return front;
}

// How a battle goes on: asked once a second.
class Front {
 public:
  int Turns = 0;         // how often it crossed the middle
  float Standstill = 0;  // seconds for which it stood still at most

  void Look(const StageManager& stage) {
    constexpr float behindTheMiddle = 4, still = 1.5f;
    const float place = FrontOf(stage);
    // The front must be more than 4 beyond the middle to change sides, so wavering around it adds
    // nothing: 5, -3, 5 is no turn, but 5, -5 is one.
    if (std::abs(place) > behindTheMiddle && (place > 0) != m_IsAhead) {
      m_IsAhead = !m_IsAhead;
      ++Turns;
    }
    // m_Place is where the clock last started, not where the front was a second ago, so slow steps
    // add up: 0, 1, 2 restarts it at the third look. It also restarts while one side has nobody
    // alive, as that is no standstill.
    if (std::abs(place - m_Place) > still || !AreBothThere(stage)) {
      m_Place = place;
      m_Since = stage.CurrentBattle->GameDuration();
    }
    Standstill = std::max(Standstill, stage.CurrentBattle->GameDuration() - m_Since);
  }

 private:
  static bool AreBothThere(const StageManager& stage) {
    return !stage.PlayerArmy->IsUnitAllDead() && !stage.EnemyArmy->IsUnitAllDead();
  }

  // Starts as ahead, so a first push by the player is no turn, while one by the enemy is.
  bool m_IsAhead = true;
  float m_Place = 0, m_Since = 0;
};

std::array<float, 6> SharesOf(const ArmyPrototype& squad) {
  const ArmyPerformance& report = BattleStatisticManager::Instance()->CurrentReport.Player;
  const std::vector<std::string> cards = ByPlace(squad.Units, squad.HeroUnit, squad.TowerUnit);
  std::array<float, 6> shares{};
  // At least 1, so that without any damage the shares are not divided by zero.
  const float all = std::max(report.GetTotalDamage(), 1.f);
  for (size_t i = 0; i < shares.size(); ++i) shares[i] = report.Units.ValueOr(cards[i], {}).DamageDeal / all;
  return shares;
}

}  // namespace

// Resizing both fills up and cuts: two soldiers get two empty names behind them, and a fifth is
// dropped. So the hero is at index 4 and the tower at 5, and SharesOf can count on six names.
std::vector<std::string> ByPlace(std::vector<std::string> soldiers, const std::string& hero,
                                 const std::string& tower) {
  constexpr size_t places = 4;
  soldiers.resize(places);
  soldiers.insert(soldiers.end(), {hero, tower});
  return soldiers;
}

std::vector<StageAims> ReadAims() {
  std::vector<StageAims> stages;
  for (const engine::Json& row : engine::Json::Parse(engine::Files::Read("sample/simulator/campaign.json"))) {
    StageAims& stage = stages.emplace_back();
    stage.Stage = row.Text("stage");
    stage.Battle = row.Text("battle");
    stage.Level = row.Int("level");
    stage.Squad.HeroUnit = row.Text("hero");
    stage.Squad.TowerUnit = "lanternkeep_01";
    // Emptied first, so that the soldiers of the row begin at the first place.
    stage.Squad.Units.clear();
    for (const engine::Json& soldier : row["soldiers"]) stage.Squad.Units.push_back(soldier.AsText());
    // A contender's name is also the key of his wins in the row, so the two must be changed
    // together.
    for (size_t i = 0; i < Contenders.size(); ++i) stage.Wins[i] = row.Int(Contenders[i].Name);
    stage.Seconds = row.Int("seconds");
    stage.Standstill = row.Int("still");
    stage.TowerLeft = row.Int("tower");
    stage.Decision = row.Float("decision");
  }
  return stages;
}

// StageOf may also know battles of another type than Story; those are turned away here.
std::optional<BattleId> PlaceOf(const std::string& battle) {
  const auto stage = StageOf(battle);
  return stage && stage->Type == game::BattleType::Story ? stage : std::nullopt;
}

ArmyPrototype SquadAt(const StageAims& stage, int levelsAbove) {
  ArmyPrototype squad = stage.Squad;
  // Never below 1: on a stage of level 1, the starter's -2 still gives 1.
  const int level = std::max(stage.Level + levelsAbove, 1);
  squad.UnitLevels.assign(squad.Units.size(), level);
  squad.HeroLevel = squad.TowerLevel = level;
  return squad;
}

Outcome PlayToEnd(Hand hand, uint64_t seed, const std::string& file) {
  StageManager& stage = *StageManager::Instance();
  stage.BuildField();
  stage.StartGame();
  Player player(hand, stage, seed);
  Front front;
  // When the tower last had at least UnharmedLife, and half its life. A tower that recovers moves
  // them on. If a battle of 120 seconds has it last unharmed at 90, Siege is 30. Without a tower
  // both stay 0, so Siege and Collapse last the whole battle.
  float lastUnharmed = 0, lastHalf = 0;
  const BattleInstance& battle = *stage.CurrentBattle;
  while (battle.IsRunning && battle.GameDuration() < LongestBattle) {
    engine::Battle::Current()->Step();
    player.Play();
    if (const UnitInstance* tower = stage.PlayerArmy->TowerUnit()) {
      if (tower->LifeAsPercent() >= UnharmedLife) lastUnharmed = battle.GameDuration();
      if (tower->LifeAsPercent() >= 0.5f) lastHalf = battle.GameDuration();
    }
    if (engine::Battle::Current()->StepCount() % StepsASecond == 0) front.Look(stage);
  }
  const UnitInstance* tower = stage.PlayerArmy->TowerUnit();
  // Everything is copied out before the cleanup, since battle and tower belong to the stage.
  // IsDecided tells a lost battle from one that ran out of time.
  const Outcome outcome{.IsWon = battle.Win,
                        .IsDecided = !battle.IsRunning,
                        .Seconds = battle.GameDuration(),
                        .TowerLeft = tower ? std::max(tower->LifeAsPercent(), 0.f) : 0,
                        .Decisions = CountDecisions(stage),
                        .Turns = front.Turns,
                        .Across = stage.PlayerArmy->HeroCount + stage.PlayerArmy->UnitCount,
                        .Standstill = front.Standstill,
                        .Siege = battle.GameDuration() - lastUnharmed,
                        .Collapse = battle.GameDuration() - lastHalf,
                        .Shares = SharesOf(stage.PlayerArmy->Prototype),
                        .BossDamage = static_cast<float>(battle.GuildBossDamage),
                        .Mana = stage.PlayerArmy->CurrentResources};
  if (!file.empty()) engine::Files::Write(file, BattleRecording::Take().Write());
  stage.Cleanup();
  engine::FrameLoop::Advance(engine::Battle::StepTime);  // its memory goes with the frame
  return outcome;
}

Outcome Fight(const std::string& id, const ArmyPrototype& squad, Hand hand, uint64_t seed, int defeats,
              const std::string& file) {
  StageManager& stage = *StageManager::Instance();
  // The id must be one that PvEBattles has, since its row is used at once.
  const PvEBattlePrototype& row = *PvEBattles.Find(id);
  stage.BuildBattle({game::BattleType::Story, 0, 0, 0}, row, 0, seed);
  stage.SetArmies(engine::Make<ArmyInstance>(squad, true),
                  engine::Make<ArmyInstance>(EnemyOf(row, defeats), false));
  return PlayToEnd(hand, seed, file);
}

}  // namespace simulator
