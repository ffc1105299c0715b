#pragma once

#include "mail.pb.h"
#include "server/Player.h"

namespace server {

// Puts a letter into the player's mailbox, and tells him. What lies in it is his once he takes it.
void SendMail(Player& player, ::PlayerMail mail);
// One of the table of letters, with rows of the reward table in it.
void SendMail(Player& player, int mailId, const std::vector<int>& rewardIds);

}  // namespace server
