#pragma once

#include "model/TaskProgress.h"
#include "server/Player.h"

namespace server {

// The player has done what some of his tasks ask for:
//   CountForTasks(player, {game::ETaskType::BattleStory});
void CountForTasks(Player& player, const game::TaskProgress& progress);

}  // namespace server
