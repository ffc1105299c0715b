#pragma once

#include "net/Command.h"

namespace game {

// Tells the server of all main formations.
extern const Command<SetAllFormationRequest> SetAllFormationCommand;

}  // namespace game
