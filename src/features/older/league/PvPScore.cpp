/*
 * Adds up points during a battle from its events and turns them into a final score on demand. Each
 * fallen enemy adds to a sum without any bonus; Total multiplies that sum by a bonus made from the
 * time so far and the life of the player's tower. Nothing here sets the sum back, so a new battle
 * needs a new object.
 */
#include "features/older/league/PvPScore.h"

#include "battle/screen/GameStageView.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "features/older/league/PvPBattles.h"
#include "foundation/EventManager.h"
#include "model/PlayerData.h"

namespace game {

PvPScore::PvPScore() {
  EventManager::AddListener<&PvPScore::OnGameStarted>(this);
  EventManager::AddListener<&PvPScore::OnUnitDestroyed>(this);
}

void PvPScore::OnGameStarted(const GameStartedEvent& event) {
  auto* screen = dynamic_cast<GameStageView*>(GameStateManager::GetCurrentView());
  if (screen && event.Battle->Id.Type == LeagueType)
    engine::AddChild(screen->UpperPart->Find("Objectives"),
                     engine::Resources::Find<engine::SceneObject>("Older/LeagueHud"));
}

// Only losses of the enemy army count. The battle's multiplier is applied and rounded at each
// kill: 20 points at 1.25 add 25.
void PvPScore::OnUnitDestroyed(const UnitDestroyedEvent& event) {
  const StageManager& stage = *StageManager::Instance();
  if (event.Unit->Army() != stage.EnemyArmy.Get()) return;
  const auto score = static_cast<float>(CalcUnitKillScoreNoBonus(*event.Unit));
  m_KillScoreNoBonus += engine::RoundToInt(score * stage.CurrentBattle->PvpScoreMult());
}

// Without a tower the life is 0, which brings the time bonus and so the whole score to 0.
static float TowerLife() {
  const UnitInstance* tower = StageManager::Instance()->PlayerArmy->TowerUnit();
  return tower ? std::min(tower->LifeAsPercent(), 1.f) : 0;
}

int PvPScore::Total() const {
  return CalcFinalScore(m_KillScoreNoBonus, SecondsOf(*StageManager::FindBattle()), TowerLife());
}

float PvPScore::TimeBonus() {
  return CalcTimeBonus(SecondsOf(*StageManager::FindBattle()), TowerLife());
}

float PvPScore::SecondsOf(const BattleInstance& battle) {
  return battle.GameDuration() + battle.PvpReviveTimePenalty - battle.PickupTimeBoost;
}

// The inner max keeps the base of the power from going negative once the period is over. With a
// period of 180, power 2, multiplier 10 and minimum 1, 90 seconds give 0.25 * 10 = 2.5, and half a
// tower leaves 1.25.
float PvPScore::CalcTimeBonus(float duration, float towerHealth) {
  const GameConfig& config = GameConfig::Get();
  const float timeLeft =
      std::pow(std::max(1 - duration / config.PvpScoreTimePeriod, 0.f), config.PvpScoreTimePower);
  return std::max(timeLeft * config.PvpScoreTimeMultiplier, config.PvpScoreTimeMin) * towerHealth;
}

// The bonus is rounded up before it multiplies: 120 points at 1.25 count twice, 240.
int PvPScore::CalcFinalScore(int killScoreNoBonus, float duration, float towerHealth) {
  return std::max(killScoreNoBonus * engine::CeilToInt(CalcTimeBonus(duration, towerHealth)), 0);
}

// Without a killer the player's level stands in, and exponents of 0 make stars and quality
// neutral.
int PvPScore::CalcUnitKillScoreNoBonus(const UnitInstance& unit) {
  const GameConfig& config = GameConfig::Get();
  const UnitInstance* killer = unit.LastHitBy.Get();
  const int level = killer ? killer->Level : PlayerData::Get().PlayerLevel();
  const int stars = killer ? killer->Prototype->Rarity - 1 : 0;
  const int quality = killer ? static_cast<int>(killer->Prototype->QualityLevel) : 0;
  const int base = unit.Prototype->UnitType == UnitType::Tower ? config.PvpScoreKillTowerManaValue
                                                               : unit.Prototype->BaseSpawnCost;
  auto power = [](float factor, int times) { return std::pow(factor, static_cast<float>(times)); };
  return engine::RoundToInt(power(config.PvpScoreKillLevelPower, level - 1) *
                            power(config.PvpScoreKillStarPower, stars) *
                            power(config.PvpScoreKillQualityPower, quality) * static_cast<float>(base) *
                            config.PvpScoreKillMultiplier);
}

}  // namespace game
