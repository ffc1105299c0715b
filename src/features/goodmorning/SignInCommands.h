#pragma once

#include "activity.names.h"
#include "net/Command.h"

namespace game {

// The presents of the mornings.
extern const Command<Nothing, SevenDayInfoResponse> GetSignInInfoCommand;
extern const Command<ReceiveSevenDayRewardRequest, ReceiveSevenDayRewardResponse> ReceiveSignInRewardCommand;

}  // namespace game
