#pragma once

#include <string>
#include <vector>

namespace engine {
class Localizer;
}

namespace game {

// Writes what the town crier calls out, in the player's language: a row of the table of notices, and what
// stands in it. Units and gear are numbers there. What the tables don't know is shown as it came.
void ShowNotice(engine::Localizer& text, int noticeId, std::vector<std::string> param);

}  // namespace game
