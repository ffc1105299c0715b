/*
 * Refreshes the countdown, the marks of lost goals and the life of the enemy's tower in each frame
 * of a battle. The kind of battle decides the time limit, and the clock is written again only when
 * its whole second changes.
 */
#include "battle/view/HudObjectives.h"

#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Label.h"

namespace game {

namespace {

// The first battles leave all the time in the world.
float TimeLimit() {
  constexpr float battleOfTheDay = 240;
  if (StageManager::FindBattle()->Id.Type == BattleType::DailyStory) return battleOfTheDay;
  constexpr int lastPatientStage = 5;
  constexpr float patience = 1800;
  return StageManager::FindBattle()->Id.IsOneOfTheFirst(lastPatientStage)
             ? patience
             : GameConfig::Get().BattleObjectiveTimeLimit;
}

}  // namespace

void HudObjectives::OnUpdate() {
  if (!StageManager::FindBattle()) return;
  ShowTime();
  const UnitInstance* tower = StageManager::Instance()->PlayerArmy->TowerUnit();
  // A missing tower counts as harmed. The limit just below 1 forgives rounding.
  UnharmedLost->SetActive(!tower || tower->LifeAsPercent() < 0.9999f);
  const UnitInstance* enemy = StageManager::Instance()->EnemyArmy->TowerUnit();
  // Rounded up, so a tower with 0.2 percent left still shows 1.
  if (EnemyLife)
    EnemyLife->SetText(std::to_string(enemy ? engine::CeilToInt(enemy->LifeAsPercent() * 100) : 0) + " %");
}

void HudObjectives::ShowTime() {
  // Relies on OnUpdate having found a battle, as TimeLimit does.
  const BattleInstance& battle = *StageManager::FindBattle();
  // The boost is taken off the time played: of 240 seconds, after 200 with a boost of 15, there
  // remain 55.
  float left = TimeLimit() - (battle.GameDuration() - battle.PickupTimeBoost);
  int second = engine::CeilToInt(std::max(left, 0.f));
  if (second == m_ShownSecond) return;
  m_ShownSecond = second;
  TimerLabel->SetText(engine::Format("{0}:{1:D2}", second / 60, second % 60));
  TimeLost->SetActive(left < 0);
}

REGISTER(HudObjectives)

}  // namespace game
