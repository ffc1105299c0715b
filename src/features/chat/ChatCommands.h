#pragma once

#include "chat.names.h"
#include "net/Command.h"

namespace game {

// To a friend, or to the whole guild.
extern const Command<SendChatMessageRequest> SendChatMessageCommand;

}  // namespace game
