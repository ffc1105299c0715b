#pragma once

#include <string>

namespace game {

// Of a text that the server sends in several languages, [{"id": 1, "content": "…"}, …], the player's one or
// else the first. Any other text stays as it is.
std::string GetLocalContent(const std::string& text);

}  // namespace game
