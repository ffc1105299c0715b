#pragma once

#include "net/Command.h"
#include "serveCode.names.h"

namespace game {

// The player's invite code, and the tasks that come with it.
extern const Command<Nothing, ServeCodeResponse> GetMyServeCodeCommand;
// He has the code of a friend.
extern const Command<WriteCodeRequest, WriteCodeResponse> WriteServeCodeCommand;
// For tasks of the invited, and of those who invite.
extern const Command<GetNewPlayerRewardRequest, GetNewPlayerRewardResponse>
    GetServeCodeNewPlayerRewardCommand;
extern const Command<GetOldPlayerRewardRequest, GetOldPlayerRewardResponse>
    GetServeCodeOldPlayerRewardCommand;

}  // namespace game
