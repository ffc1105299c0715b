#pragma once

#include "server/Player.h"

namespace server {

// Somebody writes to another player, who reads it at once or when he comes.
void WriteTo(Player& writer, Player& reader, const std::string& text);
// An inhabitant writes after so many minutes, when he is awake: one of his lines, such as "Pushed".
void PlanLine(Player& person, Player& reader, const std::string& moment, int minutes = 0);

}  // namespace server
