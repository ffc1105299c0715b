#pragma once

#include "net/Command.h"

namespace game {

// The idle airship.
extern const Command<Nothing, AutoInfo> GetOfflineInfoCommand;

}  // namespace game
