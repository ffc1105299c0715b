#include "battle/sim/Stars.h"

#include "battle.pb.h"
#include "data/GameConfig.h"

namespace game {

std::array<int, 3> StarsFor(const ::BattleEndRequest& victory) {
  const ::BattleUpdate& report = victory.battleupdate();
  return {1, report.towerhp() >= report.towertotalhp() * UnharmedLife,
          victory.battletime() <= GameConfig::Get().BattleObjectiveTimeLimit * 1000};
}

}  // namespace game
