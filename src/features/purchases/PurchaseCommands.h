/*
 * Declares the purchase commands; being const, they link across sources only because their
 * definitions see these extern declarations first.
 */
#pragma once

#include "buy.names.h"
#include "net/Command.h"

namespace game {

extern const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand;
extern const Command<Nothing, BuyStrengthResponse> BuyPhysicalCmd;
extern const Command<Nothing, BuySweepTicketResponse> BuySkipCommand;
extern const Command<BuyArenaTicketRequest, BuyArenaTicketResponse> BuyArenaTicketCommand;

}  // namespace game
