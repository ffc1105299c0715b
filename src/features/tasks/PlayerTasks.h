#pragma once

#include "engine/core/OrderedMap.h"
#include "features/tasks/TaskData.h"
#include "protocol/MessageList.h"

class GetTaskInfoResponse;
class ToNextChapterMainTaskResponse;

namespace game {

// Tasks of one kind, by TaskGroupId.
class TaskList {
 public:
  // All that there are: those that the server does not name go.
  void Load(const Messages<::TaskInfo>& tasks);
  // Updates the task, or adds it.
  void Update(const ::TaskInfo& task);
  // Tells the tasks of some lists what the player has done.
  static void OnUpdateTaskCount(const TaskProgress& progress, std::initializer_list<const TaskList*> lists);
  void Remove(int taskId) { m_Tasks.Remove(taskId); }
  void Remove(TaskType type);

  // None when there is none.
  std::shared_ptr<TaskData> Find(int taskId) const { return m_Tasks.ValueOr(taskId, nullptr); }
  std::vector<std::shared_ptr<TaskData>> All() const { return m_Tasks.Values(); }
  // Those that are open.
  std::vector<std::shared_ptr<TaskData>> OfType(TaskType type) const;

 private:
  engine::OrderedMap<int, std::shared_ptr<TaskData>> m_Tasks;
};

// PlayerData::Get().Record<PlayerTasks>()
struct PlayerTasks {
  void Load(const ::GetTaskInfoResponse& tasks);
  // The main tasks of the next chapter take the place of all earlier ones. After the last chapter there are
  // none.
  void BeginChapter(const ::ToNextChapterMainTaskResponse& chapter);

  TaskList Tasks;         // main, daily and trigger tasks
  TaskList PromoteTasks;  // of heroes
  int MainTaskFinishedCount = 0, DailyTaskFinishedCount = 0;
  std::vector<int> DailyTaskReceiveId;  // which rewards for a number of daily tasks were taken
  bool IsChapterReward = false;         // that of the last chapter was taken: no other one follows
  // Of the last main task; 0 when there is none.
  int CurMainTaskChapter() const;
};

}  // namespace game
