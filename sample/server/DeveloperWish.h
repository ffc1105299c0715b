#pragma once

#include <string>

namespace server {

class Player;

// What a developer's console asks for: "addRes" with kind, id and number; "openStory" with the last chapter;
// "allHero"; "task" with the id of one. Throws when it isn't one of these.
void Grant(Player& player, const std::string& type, const std::string& parameter);

}  // namespace server
