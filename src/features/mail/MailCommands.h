#pragma once

#include "mail.names.h"
#include "net/Command.h"

namespace game {

extern const Command<Nothing, GetAllMailResponse> GetAllMailCommand;
// Takes what lies in a letter. One without anything has been read.
extern const Command<ReceiveMailRequest, ReceiveMailResponse> ReceiveMailCommand;
extern const Command<Nothing, ReceiveAllMailResponse> ReceiveAllMailCommand;
extern const Command<DeleteMailRequest> DeleteMailCommand;
extern const Command<Nothing> DeleteAllMailCommand;

}  // namespace game
