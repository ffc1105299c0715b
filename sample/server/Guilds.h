#pragma once

#include "guilds.pb.h"
#include "protocol/MessageList.h"
#include "server/Players.h"

class BattleStartResponse;

namespace game {
class GuildTechs;
enum class GUILD_PERMISSION_TYPE;
}  // namespace game

namespace server {

// Why a guild's commands are refused: the texts are Error/173 and so on.
enum GuildError { NoGuild = 173, NotAllowed, AlreadyInGuild, GuildFull, BadName, EnoughDeputies = 179 };

// Those of guilds.json, and those that players have founded.
game::Messages<::KeptGuild>& AllGuilds(Players& players);

// On Mondays spices are gone, and it is counted anew who gives how much.
void BeginWeek(::KeptGuild& guild);
// The one that a player is in, as it is this week; none when he is in none.
::KeptGuild* FindGuildOf(Player& player);
// Refuses when the player is in none.
::KeptGuild& GuildOf(Player& player);
::GuildMemberInfo* FindMember(::KeptGuild& guild, int64_t uid);

bool IsAllowed(int job, game::GUILD_PERMISSION_TYPE what);
// Refuses what the player's job in his guild doesn't allow.
void NeedPermission(Player& player, game::GUILD_PERMISSION_TYPE what);

// Its gold, or another of its resources.
::GuildResource& ResourceOf(::KeptGuild& guild, int id);
// What it can cook.
game::GuildTechs TechsOf(const ::KeptGuild& guild);
// What the player's guild has cooked, while its fire burns: it helps in some battles.
void AddTechs(Player& player, ::BattleStartResponse& reply);

// What the player has given since midnight.
::GuildDay& GuildToday(Player& player);

// As a member reads it now, in his language.
::GuildHallInfo HallFor(Player& player, const ::KeptGuild& guild);

}  // namespace server
