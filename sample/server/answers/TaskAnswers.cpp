#include "bounty.pb.h"
#include "features/tasks/TaskCommands.h"
#include "server/Answer.h"
#include "task.pb.h"

namespace server {

const Answer tasks(game::GetTaskInfoCommand, &TellKept);
const Answer promoteTasks(game::GetPromoteTaskInfoCommand, &TellKept);
const Answer bounty(game::GetBountyInfoCommand, &TellKept);

}  // namespace server
