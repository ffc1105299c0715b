#pragma once

#include <string>

namespace server {

// A text of the game in a player's language (Player::Language), for what people write; empty when there is
// none.
std::string FindText(const std::string& term, int language);

}  // namespace server
