#pragma once

#include "guild_pvp.names.h"
#include "net/Command.h"

namespace game {

// Without a round of the player's guild only the season is told.
extern const Command<Nothing, GuildPvpInfoResponse> GetGvGInfoCommand;
extern const Command<GuildPvpCityInfoRequest, GuildPvpCityInfoResponse> GetGvGCityInfoCommand;
// The server knows it, and no screen asks: each city is asked about when it is opened.
extern const Command<Nothing, GuildPvpCityInfoResponse> GetAllGvGCityInfoCommand;

// --- Squads and things ---
extern const Command<AddGuildPvpCityTeamRequest, AddGuildPvpCityTeamResponse> AddGuildPvpCityTeamCommand;
extern const Command<DeleteGuildPvpCityTeamRequest, DeleteGuildPvpCityTeamResponse>
    DeleteGuildPvpCityTeamCommand;
extern const Command<SetGuildBattleFormationRequest> SetGuildBattleFormationCommand;
extern const Command<GuildPvpBuyTeamPointRequest, GuildPvpBuyTeamPointResponse> GuildPvpBuyTeamPointCommand;
extern const Command<GuildPvpBuyItemRequest, GuildPvpBuyItemResponse> GuildPvpBuyItemCommand;
extern const Command<GuildPvpUseItemRequest, GuildPvpUseItemResponse> GuildPvpUseItemCommand;

// --- The season ---
extern const Command<Nothing, GuildPvpRankResponse> GetGuildPvPRankCommand;
extern const Command<GuildPvpGuessRequest, GuildPvpGuessResponse> GvGGuildGuessCommand;
extern const Command<Nothing, GuildPvpPlayerRankResponse> GvGPersonalRankMyGuildCommand;
extern const Command<Nothing, GuildPvpGuildRankResponse> GvGPersonalRankAllGuildCommand;
extern const Command<GuildPvpHallOfGloryRequest, GuildPvpHallOfGloryResponse> GetGvGHallOfGloryCommand;
extern const Command<GuildPvpHallOfGloryClickThumbRequest, GuildPvpHallOfGloryClickThumbResponse>
    GetGvGHallOfGloryThumbCommand;

}  // namespace game
