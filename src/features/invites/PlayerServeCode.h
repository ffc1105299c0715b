#pragma once

#include <memory>
#include <string>
#include <vector>

#include "protocol/MessageList.h"

class ServeCodeResponse;
class ServeCodeTask;

namespace game {

enum class TaskState : int;

// What invited players do for their rewards, and what those who invited them get.
enum class ServeTaskType { NewTask = 1, OldTask };

struct ServeCodeTaskData {
  ServeCodeTaskData(const ::ServeCodeTask& task, ServeTaskType type);
  void UpdateTask(const ::ServeCodeTask& task);

  int TaskId;
  ServeTaskType Type;
  std::string TaskDesc;  // a term
  int TaskValue = 0, TaskProgress = 1;
  TaskState State;
  std::vector<int> Reward;
};

// Invite codes: PlayerData::Get().Record<PlayerServeCode>().
class PlayerServeCode {
 public:
  std::string MyServeCode;
  std::string MyBuildServeCode;  // the one that the player entered; empty when none
  using Tasks = std::vector<std::shared_ptr<ServeCodeTaskData>>;
  Tasks NewTasks, OldTasks;

  // From then on he has a code of his own to give away.
  static int LevelOfInviters();

  void Load(const ::ServeCodeResponse& codes);
  void OnUpdateServeCodeTaskData(const ::ServeCodeTask& task, ServeTaskType type);
  // The player has taken the reward.
  void OnReceived(int taskId, ServeTaskType type);

 private:
  Tasks& OfType(ServeTaskType type) { return type == ServeTaskType::NewTask ? NewTasks : OldTasks; }
};

}  // namespace game
