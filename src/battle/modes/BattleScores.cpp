#include "battle/modes/BattleScores.h"

#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "features/longwayround/EndLessModePrototype.h"
#include "features/somebodylarge/BossLevelPrototype.h"
#include "foundation/GameUtils.h"

namespace game {

namespace {

// By a rule of {seconds for each step, points for each step}.
int PointsFor(float seconds, const std::vector<int>& rule) {
  if (rule.size() < 2 || rule[0] == 0) return 0;
  return engine::CeilToInt(seconds / static_cast<float>(rule[0]) * static_cast<float>(rule[1]));
}

int PointsForCrossing(const ArmyInstance& army, const std::vector<int>& rule) {
  return rule.size() < 2 ? 0 : army.UnitCount * rule[0] + army.HeroCount * rule[1];
}

std::vector<BattleScore> ScoresOf(const EndLessModePrototype& row) {
  const StageManager& stage = *StageManager::Instance();
  const ArmyInstance& army = *stage.PlayerArmy;
  float duration = stage.CurrentBattle->GameDuration(), left = static_cast<float>(row.LimitTime) - duration;
  const UnitInstance* tower = army.TowerUnit();
  bool isCleared = left > 0 && stage.CurWave >= row.TotalWaves && tower && tower->Life() > 0;
  auto points = [](int count) { return engine::Format("+{0:n0}", count); };
  return {{"Battle/Win/Time", points(PointsFor(duration, row.BaseTimeScore))},
          {"Battle/Win/TimeToSpare", points(isCleared ? PointsFor(left, row.ExtraTimeScore) : 0)},
          {"Battle/Win/GotAcross", points(PointsForCrossing(army, row.UnitScore))}};
}

std::vector<BattleScore> ScoresOf(const BossLevelPrototype& row) {
  int64_t damage = 0;
  for (const auto& [unit, amount] : StageManager::FindBattle()->PlayerUnitDamageCountMap) damage += amount;
  return {{"Battle/Win/BossLevel", std::to_string(row.Level)},
          {"Battle/Win/BossStars", std::to_string(row.Stars)},
          {"Battle/Win/Damage", GameUtils::HandleCountNum(std::min(damage, row.BossHp), 2, true)}};
}

std::vector<BattleScore> ScoresOfGuildBoss(int level, int64_t damage) {
  return {{"Battle/Win/LastLevel", std::to_string(level)},
          {"Battle/Win/Damage", engine::Format("{0:n0}", damage)}};
}

}  // namespace

std::vector<BattleScore> ScoresOfBattle() {
  const BattleInstance& battle = *StageManager::FindBattle();
  switch (battle.Id.Type) {
    case BattleType::Endless:
      return ScoresOf(dynamic_cast<const EndLessModePrototype&>(battle.Prototype));
    case BattleType::Boss:
      return ScoresOf(dynamic_cast<const BossLevelPrototype&>(battle.Prototype));
    case BattleType::GuildBoss:
      return ScoresOfGuildBoss(battle.GuildBossLv, battle.GuildBossDamage);
    case BattleType::RougeLike:
      if (battle.GuildRogueLikeBossID == 0) return {};
      return {{"Battle/Win/LastLevel", std::to_string(battle.GuildRogueLikeBossLv)},
              {"Battle/Win/Falls", std::to_string(battle.GuildRogueLikeBossSoul)}};
    default:
      return {};
  }
}

}  // namespace game
