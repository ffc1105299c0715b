#pragma once

#include "guild.names.h"
#include "model/Price.h"
#include "net/Command.h"
#include "notice.names.h"

namespace game {

// The player's guild, if he is in one, and the guilds that he has asked to take him.
extern const Command<Nothing, GuildInfoResponse> GuildInfoCommand;
// Asks for both when nobody wants to see them: a refusal is not shown.
extern const Command<Nothing, GuildInfoResponse> FirstLoginGuildInfoCommand;
extern const Command<Nothing, GuildApplyListResponse> GetApplyGuildInfoCommand;

// --- For whoever looks for a guild ---
extern const Command<GuildRandomGuildListRequest, GuildRandomGuildListResponse> GuildRandomListCommand;
extern const Command<GuildSelectRequest, GuildSelectResponse> SearchGuildCommand;
extern const Command<ShowGuildInfoRequest, ShowGuildInfoResponse> GetGuildInfoCommand;
// Some take everybody at once.
extern const Command<GuildApplyJoinRequest, GuildApplyJoinResponse> ApplytoJoinGuildCommand;
extern const Command<GuildCreateRequest, GuildCreateResponse> CreateGuildCommand;
extern const Command<Nothing, BuyCreateGuildItemResponse> BuyCreateGuildItemCommand;
Price PriceOfFounding();  // a thing that is used up
int LevelOfFounders();

// --- For members, each as far as his job allows ---
// What is changed, with one or two values as text: two for the notice (inside, outside) and the badge (sign,
// ground).
enum class GuildEdit { Name = 1, Flag, Language, Notice, AutoJoin, Badge, JoinLevel };
extern const Command<GuildEditRequest, GuildEditResponse> GuildEditCommand;
int LongestNotice();  // in code points, inside and outside
Price PriceOfBadge();
extern const Command<GuildAcceptRequest, GuildAcceptResponse> AgreeGuildApplyCommand;
// Gives a member another job; none sends him away.
extern const Command<GuildMemberManageRequest> GuildMemberManageCommand;
extern const Command<Nothing, GuildQuitResponse> GuildQuitCommand;

}  // namespace game
