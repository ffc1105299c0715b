#pragma once

#include <string>

#include "model/Price.h"

namespace game {

enum class ResourceType : int;

// What an older table asks for, as the player pays today. Its cards can't be paid with.
Price OlderPrice(ResourceType currency, int amount);
// By a row of its rising prices, after so many purchases. Without such a row it can't be paid.
Price OlderPrice(const std::string& costId, int purchases);

}  // namespace game
