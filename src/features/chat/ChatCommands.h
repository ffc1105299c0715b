#pragma once

#include "chat.names.h"
#include "net/Command.h"

namespace game {

constexpr int LongestChatMessage = 200;  // in code points
// To a friend, or to the whole guild.
extern const Command<SendChatMessageRequest> SendChatMessageCommand;

}  // namespace game
