/*
 * Answers the requests for offline info and for the sign activity with the shared TellKept.
 */
#include "activity.pb.h"
#include "auto.pb.h"
#include "features/signin/SignInCommands.h"
#include "features/toll/OfflineCommands.h"
#include "server/Answer.h"

namespace server {

const Answer airship(game::GetOfflineInfoCommand, &TellKept);
const Answer signActivity(game::GetSignActivityCommand, &TellKept);

}  // namespace server
