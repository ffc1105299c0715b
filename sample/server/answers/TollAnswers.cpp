#include "auto.pb.h"
#include "features/toll/OfflineCommands.h"
#include "server/Answer.h"

namespace server {

const Answer airship(game::GetOfflineInfoCommand, &TellKept);

}  // namespace server
