#pragma once

#include "net/Command.h"

namespace game {

// The idle airship.
extern const Command<Nothing, AutoInfo> GetOfflineInfoCommand;
// The rewards for signing in.
extern const Command<Nothing, SignActivityResponse> GetSignActivityCommand;
// The player's invite code, and the tasks that come with it.
extern const Command<Nothing, ServeCodeResponse> GetMyServeCodeCommand;

}  // namespace game
