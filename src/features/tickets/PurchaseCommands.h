#pragma once

#include <vector>

#include "buy.names.h"
#include "model/Price.h"
#include "net/Command.h"

namespace game {

extern const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand;
extern const Command<Nothing, BuyStrengthResponse> BuyPhysicalCmd;
extern const Command<Nothing, BuySweepTicketResponse> BuySkipCommand;
extern const Command<BuyArenaTicketRequest, BuyArenaTicketResponse> BuyArenaTicketCommand;

// What one purchase brings: {kind, id, amount}.
const std::vector<int>& StaminaOnSale();
const std::vector<int>& FerryTokensOnSale();
// One key or ten.
enum class KeyKind { Tavern = 1, Golden };
std::vector<int> KeysOnSale(KeyKind kind, int count);
Price PriceOfKeys(KeyKind kind, int count);

}  // namespace game
