/*
 * Plugs the endless mode into the shared battle code: its door, enemies, limits, scores and end.
 * The BattleMode object at the bottom collects the functions above it, and most of them read
 * either row 1 of EndLessModeDatas or today's record. Replies to a battle or a sweep replace that
 * record through Update, and later questions about claims, strength and sweeping are answered from
 * the new one.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "endless.pb.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Language.h"
#include "features/campaign/StoryStages.h"
#include "features/challenges/ModeCommands.h"
#include "features/longwayround/EndLessBattleReadyDialog.h"
#include "features/longwayround/EndLessModePrototype.h"
#include "features/longwayround/EndLessModeRewardPrototype.h"
#include "features/longwayround/PlayerEndless.h"
#include "model/PlayerData.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

std::vector<StoryEnemy> EndlessEnemies(int group) {
  // Groups meet the same units, since the formation comes from row 1; what differs is level and
  // stars from the group's own row. A missing number counts as 1, so {12} means level 12 with 1
  // star.
  const std::vector<int>& strength = EndLessModeDatas[group].MonsterLevel;
  std::vector<StoryEnemy> enemies;
  for (const std::string& unit : EndLessModeDatas[1].Formation)
    enemies.push_back({unit, strength.empty() ? 1 : strength[0], strength.size() < 2 ? 1 : strength[1]});
  return enemies;
}

namespace {

PlayerEndless& LongWay() {
  return PlayerData::Get().Record<PlayerEndless>();
}

void OpenLongWay() {
  SettingUtil::SetIsFirstEndlessActivityDataCount(0);
  DialogManager::ForceDialog<EndLessBattleReadyDialog>();
}

bool IsAnythingToClaim() {
  const auto& today = LongWay().EndLessActivityData;
  // The null check comes first because the lambda dereferences today.
  return today && EndLessRewardsModeDatas.FindFirst([&today](const EndLessModeRewardPrototype& row) {
    return row.RewardNeedScore <= today->maxscore() && std::ranges::count(today->rewardid(), row.Id) == 0;
  });
}

const FeatureDoor door("ENDLESS",
                       [] {
                         // Today's data may not be there yet, so opening the dialog is passed on
                         // as a function instead of being called here.
                         WhenTodayIsKnown(LongWay().EndLessActivityData, GetEndLessInfoCommand, &OpenLongWay);
                       },
                       {.HasNews = &IsAnythingToClaim});

// For all groups.
const AbstractBattlePrototype* FindRow(const BattleId&) {
  return EndLessModeDatas.Find(1);
}

std::string BattlesLeft(const BattleId&) {
  return engine::Format("{0} / {1}", LongWay().EndlessBattlesLeft(), PlayerEndless::EndlessBattlesADay());
}

std::vector<int> MeantFor(const BattleId&) {
  const auto& today = LongWay().EndLessActivityData;
  // Without today's data the group is unknown, and an empty list is returned instead of a guess.
  return today ? EndLessModeDatas[today->endlessareaid()].MeantFor : std::vector<int>();
}

Refusal WhyNot(const BattleId&) {
  return LongWay().EndlessBattlesLeft() > 0 ? "" : NoBattlesLeft;
}

bool CanSweep(const BattleId&) {
  const auto& today = LongWay().EndLessActivityData;
  return today && PlayerEndless::IsSweepWorthIt(*today);
}

// "Wave 3 / 10 · Got across: 5"
std::string Progress() {
  const StageManager& stage = *StageManager::Instance();
  const int waves = EndLessModeDatas[1].TotalWaves,
            across = stage.PlayerArmy->UnitCount + stage.PlayerArmy->HeroCount;
  // Before the first wave CurWave can be below 1, and the text then still reads "1 / 10".
  const std::string wave = engine::Format("{0} / {1}", std::max(stage.CurWave, 1), waves);
  return engine::Language::Text("UI/EndLess/Title7", {{"Value", wave}}) + " · " +
         engine::Language::Text("UI/EndLess/Title8", {{"Value", engine::ToText(across)}});
}

// By a rule of {seconds for each step, points for each step}.
int PointsFor(float seconds, const std::vector<int>& rule) {
  // A rule without two numbers, or with a step of 0 seconds, gives no points; the latter would
  // divide by zero.
  if (rule.size() < 2 || rule[0] == 0) return 0;
  // Parts of a step count, and rounding comes last: 25 seconds under {10, 5} make 12.5 and so 13
  // points.
  return engine::CeilToInt(seconds / static_cast<float>(rule[0]) * static_cast<float>(rule[1]));
}

// Under {2, 10}, four units and one hero give 4 * 2 + 1 * 10 = 18 points.
int PointsForCrossing(const ArmyInstance& army, const std::vector<int>& rule) {
  return rule.size() < 2 ? 0 : army.UnitCount * rule[0] + army.HeroCount * rule[1];
}

std::vector<BattleScore> Scores() {
  const EndLessModePrototype& row = EndLessModeDatas[1];
  const StageManager& stage = *StageManager::Instance();
  const ArmyInstance& army = *stage.PlayerArmy;
  // With a limit of 300 seconds, a battle of 240 leaves 60; left is zero or negative once the
  // limit is reached.
  float duration = stage.CurrentBattle->GameDuration(), left = static_cast<float>(row.LimitTime) - duration;
  const UnitInstance* tower = army.TowerUnit();
  // The bonus for spare time needs the last wave, time left and a living tower, so losing the
  // tower in the last wave earns none. The tower pointer is tested before its life is read.
  bool isCleared = left > 0 && stage.CurWave >= row.TotalWaves && tower && tower->Life() > 0;
  auto points = [](int count) { return engine::Format("+{0:n0}", count); };
  return {{"Battle/Win/Time", points(PointsFor(duration, row.BaseTimeScore))},
          {"Battle/Win/TimeToSpare", points(isCleared ? PointsFor(left, row.ExtraTimeScore) : 0)},
          {"Battle/Win/GotAcross", points(PointsForCrossing(army, row.UnitScore))}};
}

// Who is still there at the end has won, and so has who has seen off all waves.
ArmyInstance* FindLoser(const StageManager& stage) {
  // Returns the enemy army when the player has won and null while this rule decides nothing; it
  // doesn't name the player's army as loser.
  const EndLessModePrototype& row = EndLessModeDatas[1];
  constexpr int secondsForWave = 21, secondsForLast = 5;
  const float duration = stage.CurrentBattle->GameDuration();
  // An empty field in the last wave is not enough by itself. With 10 waves the battle must also
  // have lasted more than 10 * 21 + 5 = 215 seconds.
  const bool isCleared = stage.CurWave >= row.TotalWaves && stage.EnemyArmy->Units().empty() &&
                         duration > static_cast<float>(row.TotalWaves * secondsForWave + secondsForLast);
  // Holding out until the time limit wins as well, even with enemies left on the field.
  return isCleared || duration >= static_cast<float>(row.LimitTime) ? stage.EnemyArmy.Get() : nullptr;
}

template <class Reply>
void Update(const Reply& reply) {
  // A reply without the info keeps the present record. Otherwise a new object takes its place, so
  // whoever holds a copy of the old pointer still sees the old values.
  if (reply.has_endlessinfo())
    LongWay().EndLessActivityData = std::make_shared<::EndlessInfo>(reply.endlessinfo());
}

// TimeLimit, Loser and Scores use LimitTime of the same row, which keeps the clock, the win and
// the spare time in step. Update is a template because the replies to End and Sweep are handled
// alike whatever their type. Return goes through the door again, so the dialog is reached by the
// same path as on a first visit.
const BattleMode endless(
    BattleType::Endless,
    {.Rules = {.Row = &FindRow,
               .TimeLimit = [](const BattleId&) { return static_cast<float>(EndLessModeDatas[1].LimitTime); },
               .Loser = &FindLoser},
     .Title = [](const BattleId&) -> std::string { return "Endless/Title"; },
     .Note = &BattlesLeft,
     .MeantFor = &MeantFor,
     .WhyNot = &WhyNot,
     .CanSweep = &CanSweep,
     .Progress = &Progress,
     .Scores = &Scores,
     .End = [](const auto&, const auto& reply) { Update(reply); },
     .Sweep = &Update,
     .Return = [](const BattleId&) { FeatureDoor::Enter("ENDLESS"); }});

}  // namespace

}  // namespace game
