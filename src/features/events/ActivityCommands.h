#pragma once

#include "net/Command.h"

namespace game {

extern const Command<Nothing, ActivityListResponse> GetActivityListCommand;

}  // namespace game
