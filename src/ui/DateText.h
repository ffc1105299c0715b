#pragma once

#include <string>

namespace engine {
class DateTime;
}

namespace game {

// How every screen writes a date: as one does in the player's language.
std::string DayText(const engine::DateTime& date);          // 7 Dec
std::string DateAndTimeText(const engine::DateTime& date);  // 7 Dec 2026, 14:05

}  // namespace game
