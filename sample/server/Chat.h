#pragma once

#include "server/Player.h"

namespace server {

// Somebody writes to another player, who reads it at once or when he comes.
void WriteTo(Player& writer, Player& reader, const std::string& text);
// … and somebody whom the server plays, after so many minutes and when he is awake: one of his lines, such as
// "Pushed".
void PlanLine(Player& person, Player& reader, const std::string& moment, int minutes = 0);

// Who hears what a player says in his guild, himself included; none while he is in none. The guilds say so,
// in one entry of a .cpp file:
//   const GuildHearers members([](Player& speaker) { … });
class GuildHearers {
 public:
  using Find = std::vector<Player*> (*)(Player& speaker);
  explicit GuildHearers(Find find);
};
void SayInGuild(Player& speaker, const std::string& text);

}  // namespace server
