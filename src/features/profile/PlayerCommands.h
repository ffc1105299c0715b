#pragma once

#include "net/Command.h"
#include "player.names.h"

namespace game {

// Another player, with the cards of one of his formations.
extern const Command<PlayerInfoRequest, PlayerInfoResponse> PlayerInfoCommand;
// The player's own statistics.
extern const Command<Nothing, MyInfoResponse> MyInfoCommand;
extern const Command<ModifyNameRequest> ModifyNameCommand;
extern const Command<UpdateIconRequest, UpdateIconResponse> UpdateIconCommand;
extern const Command<SetPlayerAvatarFrameRequest, SetPlayerAvatarFrameResponse> SetPlayerAvatarFrameCommand;
// The icons that the player may choose from.
extern const Command<Nothing, IconResponse> GetPlayerIconListCommand;
// Brings the player's currencies in line with the server.
extern const Command<Nothing, GetPlayerResInfoResponse> UpdatePlayerResCommand;

}  // namespace game
