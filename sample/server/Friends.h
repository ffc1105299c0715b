#pragma once

#include "server/Player.h"

namespace server {

bool AreFriends(Player& one, Player& other);
// Both hear of it, unless they are.
void Befriend(Player& one, Player& other);

}  // namespace server
