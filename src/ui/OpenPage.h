#pragma once

#include <string>

namespace game {

// Shows a web page outside of the game. Where nothing can show it, the player is given the address.
void OpenPage(const std::string& address);

}  // namespace game
