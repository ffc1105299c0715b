#pragma once

#include "battle.names.h"
#include "net/Command.h"

namespace game {

// The player takes what he won as it is, without an advert for more. Until then the server keeps it.
extern const Command<Nothing, BattleAcceptRewardResponse> AcceptRewardCommand;

}  // namespace game
