/*
 * Drives the clock, the goal marks and the tower percentages shown during a battle. At the start
 * it works out from the battle's mode and id whether the clock ends the battle, whether the goals
 * are shown and which stars the player already has. After that, each update reads the running
 * battle and writes the labels. Battles with a finite limit and those with an infinite one share
 * the clock; for the latter it counts down a time that ends nothing.
 */
#include "battle/screen/HudObjectives.h"

#include "battle/modes/BattleMode.h"
#include "battle/sim/Stars.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"

namespace game {

namespace {

// A tower that is gone counts as 0, so the enemy's door then reads 100% open.
int LifeOf(const UnitInstance* tower) {
  return tower ? LifeInPercent(tower->LifeAsPercent()) : 0;
}

std::string Percent(int value) {
  return engine::Format("{0:0%}", value / 100.0);
}

bool TellsProgress(const BattleInstance& battle) {
  // A mode may lack the function, or have one that returns an empty text for now; both count as no
  // progress.
  const auto progress = BattleMode::Of(battle.Id.Type).Progress;
  return progress && !progress().empty();
}

// What the clock counts down where it ends nothing.
float TimeWithoutEnd(const BattleInstance& battle) {
  if (battle.Id.Type == BattleType::DailyStory) return BattleMode::FourMinutes(battle.Id);
  const bool isForStar = HudObjectives::HasGoals(battle) && HasTimeGoal(battle.Id);
  // With 0 the clock shows its "NoHurry" text from the first update on, because nothing is left
  // and m_EndsNothing is set.
  return isForStar ? GameConfig::Get().BattleObjectiveTimeLimit : 0;
}

}  // namespace

bool HudObjectives::HasGoals(const BattleInstance& battle) {
  return BattleMode::Of(battle.Id.Type).Stars && std::isinf(TimeLimitOf(battle)) && !TellsProgress(battle);
}

void HudObjectives::OnStart() {
  const BattleInstance& battle = *StageManager::FindBattle();
  const BattleId& id = battle.Id;
  m_TimeLimit = TimeLimitOf(battle);
  m_EndsNothing = std::isinf(m_TimeLimit);
  // The infinite limit has to go before the first ShowTime, which turns what is left into whole
  // seconds.
  if (m_EndsNothing) m_TimeLimit = TimeWithoutEnd(battle);
  if (engine::SceneObject* words = InTime->Find("Text"))
    words->Get<engine::Localizer>()->SetTerm(TimeGoalOf(id));
  for (const auto& goal : {Victory, InTime, Unharmed}) goal->SetActive(HasGoals(battle));
  m_SecondsToWin = SecondsToWin(id, battle.Prototype);
  if (Progress) Progress->Host()->Parent()->SetActive(TellsProgress(battle));

  const auto starsOf = BattleMode::Of(id.Type).Stars;
  const std::vector<int> stars = starsOf ? starsOf(id) : std::vector<int>();
  // The list may be shorter than the star asked for, or empty; such a star counts as not won.
  auto isWon = [&stars](size_t star) { return star < stars.size() && stars[star] == 1; };
  m_WasUnharmed = isWon(1);
  // Without a time goal it passes for won, which keeps the TimeLost plaster away at 0:00.
  m_WasInTime = isWon(2) || !HasTimeGoal(id);
}

void HudObjectives::OnUpdate() {
  const BattleInstance* battle = StageManager::FindBattle();
  if (!battle) return;
  // Picked-up seconds count for the star "in time" only, not for the end of the battle.
  const float boost = InTime->IsActiveSelf() ? battle->PickupTimeBoost : 0;
  ShowTime(m_TimeLimit - (battle->GameDuration() - boost));
  constexpr float late = 30;
  // The last 30 seconds take precedence over the mode's own progress, and bring up the plate even
  // where OnStart has hidden it.
  if (Progress && battle->GameDuration() > m_SecondsToWin - late) {
    Progress->Host()->Parent()->SetActive(true);
    Progress->SetText(engine::Language::Text("Battle/TimeDecides"));
  } else if (auto progress = BattleMode::Of(battle->Id.Type).Progress; progress && Progress) {
    Progress->SetText(progress());
  }
  const UnitInstance* tower = StageManager::Instance()->PlayerArmy->TowerUnit();
  UnharmedLost->SetActive(!m_WasUnharmed && (!tower || tower->LifeAsPercent() < UnharmedLife));
  if (DoorOpened)
    DoorOpened->SetText(Percent(100 - LifeOf(StageManager::Instance()->EnemyArmy->TowerUnit())));
  if (OwnLife) OwnLife->SetText(Percent(LifeOf(tower)));
}

void HudObjectives::ShowTime(float left) {
  // Rounded up, so that 0:00 appears when the time is really over: 61.2 seconds left show as 1:02,
  // and 0.2 as 0:01.
  int second = engine::CeilToInt(std::max(left, 0.f));
  // The text is built once per shown second. m_ShownSecond starts at -1, which no second equals,
  // so the first call gets through.
  if (second == m_ShownSecond) return;
  m_ShownSecond = second;
  TimerLabel->SetText(second == 0 && m_EndsNothing ? engine::Language::Text("Battle/NoHurry")
                                                   : engine::Format("{0}:{1:D2}", second / 60, second % 60));
  TimeLost->SetActive(second == 0 && !m_WasInTime);
}

REGISTER(HudObjectives)

}  // namespace game
