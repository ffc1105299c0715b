#include "auto.pb.h"
#include "features/invites/ServeCodeCommands.h"
#include "features/toll/OfflineCommands.h"
#include "serveCode.pb.h"
#include "server/Answer.h"

namespace server {

const Answer airship(game::GetOfflineInfoCommand, &TellKept);
const Answer inviteCode(game::GetMyServeCodeCommand, &TellKept);

}  // namespace server
