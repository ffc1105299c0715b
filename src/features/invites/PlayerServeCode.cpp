#include "features/invites/PlayerServeCode.h"

#include "features/invites/ServeCodeCommands.h"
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

const Push<::ServeCodeTaskPush> newTasks("push.serveCodeTask", [](const ::ServeCodeTaskPush& push) {
  for (const ::ServeCodeTask& task : push.newtask())
    PlayerData::Get().Record<PlayerServeCode>().OnUpdateServeCodeTaskData(task, ServeTaskType::NewTask);
});

}  // namespace

ServeCodeTaskData::ServeCodeTaskData(const ::ServeCodeTask& task, ServeTaskType type)
    : TaskId(task.id()), Type(type) {
  if (type == ServeTaskType::NewTask) {
    Reward = ServeNewRewardPrototypeDatas[TaskId].Rewards;
  } else {
    const ServeOldRewardPrototype* row = &ServeOldRewardPrototypeDatas[TaskId];
    Reward = row->Rewards;
    TaskProgress = ServeTaskPrototypeDatas[row->TaskId].Count;
  }
  UpdateTask(task);
}

void ServeCodeTaskData::UpdateTask(const ::ServeCodeTask& task) {
  TaskValue = task.schedule();
  State = task.over()                 ? TaskState::Complete
          : TaskValue >= TaskProgress ? TaskState::OnReceive
                                      : TaskState::NotComplete;
}

void PlayerServeCode::Load(const ::ServeCodeResponse& codes) {
  MyServeCode = codes.code();
  MyBuildServeCode = codes.writecode();
  NewTasks.clear();
  OldTasks.clear();
  for (const ::ServeCodeTask& task : codes.newtask())
    NewTasks.push_back(std::make_shared<ServeCodeTaskData>(task, ServeTaskType::NewTask));
  for (const ::ServeCodeTask& task : codes.oldtask())
    OldTasks.push_back(std::make_shared<ServeCodeTaskData>(task, ServeTaskType::OldTask));
}

void PlayerServeCode::OnUpdateServeCodeTaskData(const ::ServeCodeTask& task, ServeTaskType type) {
  auto& tasks = type == ServeTaskType::NewTask ? NewTasks : OldTasks;
  auto known = std::ranges::find(tasks, task.id(), &ServeCodeTaskData::TaskId);
  if (known != tasks.end())
    (*known)->UpdateTask(task);
  else if (type == ServeTaskType::NewTask)
    tasks.push_back(std::make_shared<ServeCodeTaskData>(task, type));
}

}  // namespace game
