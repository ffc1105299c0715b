#pragma once

#include "model/TaskProgress.h"
#include "server/Player.h"

namespace server {

// The player has done once what some of his tasks ask for.
void CountForTasks(Player& player, game::ETaskType type);

}  // namespace server
