#pragma once

#include <string>

class GuildPvpRecord;

namespace game {

// What a report of the war says in the player's language; "" when it makes no sense to this game.
std::string DescribeReport(const ::GuildPvpRecord& report);

}  // namespace game
