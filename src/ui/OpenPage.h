#pragma once

#include <string>

namespace game {

// Shows a web page outside of the game. Where nothing can show it, the player is given the address.
void OpenPage(const std::string& address);
// The same with a letter that the player can finish.
void WriteMail(const std::string& address, const std::string& subject, const std::string& text);

}  // namespace game
