#pragma once

#include "activity.names.h"
#include "activity_flowers.names.h"
#include "activity_list.names.h"
#include "net/Command.h"

namespace game {

extern const Command<Nothing, ActivityListResponse> GetActivityListCommand;

// The player has the prize when the reply comes; the wheel still has to turn until he sees it.
extern const Command<Nothing, ChristmasRouletteStartResponse> ChristmasRouletteStartCommand;

// Hangs something on the tree.
extern const Command<ChristmasTreeAddExpRequest, ChristmasTreeAddExpResponse> ChristmasTreeAddExpCommand;
// The reward of any level that was reached, and that of the next one in their order.
extern const Command<ChristmasTreeGetRewardRequest, ChristmasTreeGetRewardResponse>
    ChristmasTreeGetRewardCommand;
extern const Command<Nothing, ChristmasTreeGetLevelRewardResponse> ChristmasTreeGetLevelRewardCommand;

extern const Command<ActivityFlowerSendFlowerRequest, ActivityFlowerSendFlowerResponse> SendFlowerCommand;
extern const Command<ActivityFlowerGetRewardRequest, ActivityFlowerGetRewardResponse> GetFlowerRewardCommand;
// How many flowers everybody has given.
extern const Command<Nothing, ActivityFlowerPkInfoResponse> GetFlowePKInfoCommand;

// The presents for coming.
extern const Command<Nothing, SignActivityResponse> GetSignActivityCommand;
extern const Command<ReceiveSignRequest, ReceiveSignResponse> ReceiveSignActivityRewardCommand;

}  // namespace game
