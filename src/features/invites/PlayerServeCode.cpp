/*
 * Holds the player's invite codes and the tasks on both sides of an invitation. A fetch after
 * login fills everything through Load; later, pushes and command replies change single tasks. Each
 * task joins the server's progress with wording and rewards from the design tables, and its State
 * is worked out from the two. The dialog and the red points read these states, so whatever changes
 * progress has to go through UpdateTask or OnReceived.
 */
#include "features/invites/PlayerServeCode.h"

#include "features/invites/ServeCodeCommands.h"
#include "features/invites/ServeCodePrototype.h"
#include "features/invites/ServeNewRewardPrototype.h"
#include "features/invites/ServeOldRewardPrototype.h"
#include "features/invites/ServeTaskPrototype.h"
#include "features/tasks/TaskData.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "net/Push.h"
#include "serveCode.pb.h"

namespace game {

namespace {

const LoginStep fetch(LoginStep::LoggedIn, [](PlayerData&, const ::Init&) { GetMyServeCodeCommand.Fetch(); });

// The push is read for the tasks of the invited only; progress on the inviter's side comes with
// the next fetch.
const Push<::ServeCodeTaskPush> newTasks("push.serveCodeTask", [](const ::ServeCodeTaskPush& push) {
  for (const ::ServeCodeTask& task : push.newtask())
    PlayerData::Get().Record<PlayerServeCode>().OnUpdateServeCodeTaskData(task, ServeTaskType::NewTask);
});

}  // namespace

ServeCodeTaskData::ServeCodeTaskData(const ::ServeCodeTask& task, ServeTaskType type)
    : TaskId(task.id()), Type(type) {
  // The two reward tables have different row types with the same field names, so one generic
  // lambda serves both.
  auto describe = [this](const auto& row) {
    Reward = row.Rewards;
    TaskDesc = ServeTaskPrototypeDatas[row.TaskId].TaskDesc;
    // Tasks of the invited keep the goal of 1: a schedule of 0 is not done, 1 is done.
    if (Type == ServeTaskType::OldTask) TaskProgress = ServeTaskPrototypeDatas[row.TaskId].Count;
  };
  if (type == ServeTaskType::NewTask)
    describe(ServeNewRewardPrototypeDatas[TaskId]);
  else
    describe(ServeOldRewardPrototypeDatas[TaskId]);
  // This must come last, because State depends on the goal set above. With a Count of 3 and a
  // schedule of 1, the initial goal of 1 would already offer the reward.
  UpdateTask(task);
}

void ServeCodeTaskData::UpdateTask(const ::ServeCodeTask& task) {
  TaskValue = task.schedule();
  // A task that is over stays Complete whatever its progress, so a reward taken is not offered
  // again.
  State = task.over()                 ? TaskState::Complete
          : TaskValue >= TaskProgress ? TaskState::OnReceive
                                      : TaskState::NotComplete;
}

void PlayerServeCode::Load(const ::ServeCodeResponse& codes) {
  MyServeCode = codes.code();
  MyBuildServeCode = codes.writecode();
  // The reply holds the full lists, so the old ones are emptied first; otherwise each fetch would
  // add every task once more.
  NewTasks.clear();
  OldTasks.clear();
  for (const ::ServeCodeTask& task : codes.newtask())
    NewTasks.push_back(std::make_shared<ServeCodeTaskData>(task, ServeTaskType::NewTask));
  for (const ::ServeCodeTask& task : codes.oldtask())
    OldTasks.push_back(std::make_shared<ServeCodeTaskData>(task, ServeTaskType::OldTask));
}

void PlayerServeCode::OnUpdateServeCodeTaskData(const ::ServeCodeTask& task, ServeTaskType type) {
  Tasks& tasks = OfType(type);
  auto known = std::ranges::find(tasks, task.id(), &ServeCodeTaskData::TaskId);
  if (known != tasks.end())
    (*known)->UpdateTask(task);
  else if (type == ServeTaskType::NewTask)
    tasks.push_back(std::make_shared<ServeCodeTaskData>(task, type));
}

void PlayerServeCode::OnReceived(int taskId, ServeTaskType type) {
  const auto task = std::ranges::find(OfType(type), taskId, &ServeCodeTaskData::TaskId);
  if (task != OfType(type).end()) (*task)->State = TaskState::Complete;
}

int PlayerServeCode::LevelOfInviters() {
  constexpr int inviters = 2, usual = 100;
  const ServeCodePrototype* row = ServeCodePrototypeDatas.Find(inviters);
  // Without a row for inviters, level 100 is required.
  return row ? row->Condition : usual;
}

}  // namespace game
