#pragma once

#include "mail.pb.h"
#include "server/Player.h"

namespace server {

// The letter, a row of td_mail_data, with what was earned on a day, and nobody has taken.
constexpr int GoodDay = 21;
// The one with presents that waited for somebody who didn't come.
constexpr int StillYours = 23;

// Puts a letter into the player's mailbox, and tells him. What lies in it is his once he takes it.
void SendMail(Player& player, ::PlayerMail mail);
// A letter with rows of the reward table in it.
void SendMail(Player& player, ::PlayerMail mail, const std::vector<int>& rewardIds);
// One of the table of letters.
void SendMail(Player& player, int mailId, const std::vector<int>& rewardIds);

// On how many days the player has come. Each brings a letter, as long as there are new ones.
int VisitsOf(Player& player);

}  // namespace server
