#pragma once

#include "net/Command.h"

namespace game {

// The presents of the mornings.
extern const Command<Nothing, SevenDayInfoResponse> GetSignInInfoCommand;
extern const Command<ReceiveSevenDayRewardRequest, ReceiveSevenDayRewardResponse> ReceiveSignInRewardCommand;

// The rewards for signing in.
extern const Command<Nothing, SignActivityResponse> GetSignActivityCommand;

}  // namespace game
