#pragma once

#include <string>

namespace game {

// Shows a web page outside of the game. Where nothing can show it, the player is given the address.
void OpenPage(const std::string& address);
// The game's own page in the player's store; empty when this build has none.
std::string StorePage();
void OpenStorePage();
void OpenPrivacyPolicy();
void OpenTermsOfService();
// A letter that the player can finish.
void WriteMail(const std::string& address, const std::string& subject, const std::string& text);

}  // namespace game
