#pragma once

#include <cstdint>
#include <string>

namespace game {

// How every screen writes when something happened, in milliseconds since 1970: as one does in the player's
// language, and by the server's clock, at which days begin and events end for everybody.
std::string DayText(int64_t stamp);          // 7 Dec
std::string DateAndTimeText(int64_t stamp);  // 7 Dec 2026, 14:05
// Of today only the hour.
std::string TimeText(int64_t stamp);

}  // namespace game
