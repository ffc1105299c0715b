#pragma once

#include <memory>
#include <string>
#include <vector>

#include "protocol/MessageList.h"

namespace game {

enum class TaskState : int;

// What invited players do for their rewards, and what those who invited them get.
enum class ServeTaskType { NewTask = 1, OldTask };

struct ServeCodeTaskData {
  ServeCodeTaskData(const ::ServeCodeTask& task, ServeTaskType type);
  void UpdateTask(const ::ServeCodeTask& task);

  int TaskId;
  ServeTaskType Type;
  int TaskValue = 0, TaskProgress = 1;
  TaskState State;
  std::vector<int> Reward;
};

// Invite codes: PlayerData::Get().Record<PlayerServeCode>().
class PlayerServeCode {
 public:
  std::string MyServeCode;
  std::string MyBuildServeCode;  // the one that the player entered; empty when none
  std::vector<std::shared_ptr<ServeCodeTaskData>> NewTasks, OldTasks;

  void Load(const ::ServeCodeResponse& codes);
  void OnUpdateServeCodeTaskData(const ::ServeCodeTask& task, ServeTaskType type);
};

}  // namespace game
