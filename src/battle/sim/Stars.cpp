/*
 * Rates a battle: life in percent, whether time counts, and the three stars of a victory.
 */
#include "battle/sim/Stars.h"

#include "battle.pb.h"
#include "battle/sim/BattleId.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"

namespace game {

int LifeInPercent(float partOfLife) {
  // Rounds down, but anything above 0 gives at least 1: 0.004 becomes 1, 0.999 becomes 99.
  return std::max(engine::FloorToInt(partOfLife * 100), partOfLife > 0 ? 1 : 0);
}

bool HasTimeGoal(const BattleId& id) {
  constexpr int lastPatientStage = 5;
  return !id.IsOneOfTheFirst(lastPatientStage);
}

const char* TimeGoalOf(const BattleId& id) {
  return HasTimeGoal(id) ? "ToolTip/Battle/TimeLimit" : "ToolTip/Battle/NoTimeLimit";
}

std::array<int, 3> StarsFor(const ::BattleEndRequest& victory) {
  const ::BattleUpdate& report = victory.battleupdate();
  // The limit is multiplied to match battletime, so 120 allows up to 120000. The first star is for
  // the victory itself.
  return {1, report.towerhp() >= report.towertotalhp() * UnharmedLife,
          victory.battletime() <= GameConfig::Get().BattleObjectiveTimeLimit * 1000};
}

}  // namespace game
