#include "activity.pb.h"
#include "features/signin/SignInCommands.h"
#include "server/Answer.h"

namespace server {

const Answer signActivity(game::GetSignActivityCommand, &TellKept);

}  // namespace server
