#pragma once

#include "features/tasks/PlayerTasks.h"

namespace game {

struct SevenDayPrototype;

// The tasks of the player's first week, and those of a week that is an event:
// PlayerData::Get().Record<PlayerSevenDayTasks>().
struct PlayerSevenDayTasks {
  void UpdateData(const ::WeeklyTaskInfo& info);
  void LoadActivitySevenDayTaskList(const Messages<::ActivityWeekTask>& tasks);

  TaskList SevenDayTasks, ActivitySevenDayTasks;

  // --- The first week ---
  static constexpr int Days = 7;
  int Round = 0;  // 0 until the server has told
  int64_t StartTime = 0;
  bool IsBoxReward = false;  // the box was taken
  bool IsClose = false;

  int CurDay() const;  // from 1; past the last one, too
  std::vector<const SevenDayPrototype*> TasksOfDay(int day) const;
  bool IsHasCanReceiveTask(int day) const;
  // On any day that has come.
  bool HasTaskCanGet() const;
  int GetAllCompleteTaskNum() const;
};

}  // namespace game
