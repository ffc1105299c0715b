#pragma once

#include "formation.names.h"
#include "net/Command.h"

namespace game {

// Tells the server of all main formations.
extern const Command<SetAllFormationRequest> SetAllFormationCommand;
// And of one that it keeps for another kind of battle.
extern const Command<SetFormationRequest> SetFormationCommand;

}  // namespace game
