#pragma once

#include "engine/core/Exceptions.h"
#include "protocol/MessageNames.h"

namespace game {

// There is no account that could log in.
struct LoginError : engine::Exception {
  using Exception::Exception;
};

// What the game server wants to know of who logs in. Remembers the player for the server list. It holds the
// account's token: never log it.
::Login BuildLogin();

}  // namespace game
