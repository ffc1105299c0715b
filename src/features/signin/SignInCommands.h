#pragma once

#include "net/Command.h"

namespace game {

// The rewards for signing in.
extern const Command<Nothing, SignActivityResponse> GetSignActivityCommand;

}  // namespace game
