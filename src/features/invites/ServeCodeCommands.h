#pragma once

#include "net/Command.h"

namespace game {

// The player's invite code, and the tasks that come with it.
extern const Command<Nothing, ServeCodeResponse> GetMyServeCodeCommand;

}  // namespace game
