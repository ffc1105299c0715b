#pragma once

#include "features/tasks/PlayerTasks.h"

namespace game {

// The tasks of the player's first week, and those of a week that is an event:
// PlayerData::Get().Record<PlayerSevenDayTasks>().
struct PlayerSevenDayTasks {
  void LoadSevenDayTaskList(const Messages<::WeeklyTask>& tasks);
  void LoadActivitySevenDayTaskList(const Messages<::ActivityWeekTask>& tasks);

  TaskList SevenDayTasks, ActivitySevenDayTasks;
};

}  // namespace game
