/*
 * Registers one shared handler, TellKept, for three info requests, so none has logic of its own
 * here.
 */
#include "boss.pb.h"
#include "endless.pb.h"
#include "features/challenges/ModeCommands.h"
#include "funny.pb.h"
#include "server/Answer.h"

namespace server {

const Answer boss(game::GetBossInfoCommand, &TellKept);
const Answer funny(game::GetFunnyInfoCommand, &TellKept);
const Answer endless(game::GetEndLessInfoCommand, &TellKept);

}  // namespace server
