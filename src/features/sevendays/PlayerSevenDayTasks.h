#pragma once

#include <set>

#include "features/sevendays/SevenDayPreviewPrototype.h"
#include "features/sevendays/SevenDayPrototype.h"
#include "features/tasks/PlayerTasks.h"

class ActivityWeekTaskInfo;
class WeeklyTaskInfo;

namespace game {

// A week in which each day brings some tasks. Those of earlier days stay open.
struct SevenDayWeek {
  static constexpr int Days = 7;

  // Of all rounds: which tasks a day has, and the best of its rewards.
  const Table<SevenDayPrototype>& Rows;
  const Table<SevenDayPreviewPrototype>& Previews;

  int Round = 0;  // 0 until the server has told
  int64_t StartTime = 0;
  TaskList Tasks;       // how far each has come; two days may ask for the same one
  std::set<int> Taken;  // the rows whose reward was taken

  TaskState StateOf(const SevenDayPrototype& row) const;

  int CurDay() const;  // from 1; past the last one, too
  std::vector<const SevenDayPrototype*> TasksOfDay(int day) const;
  bool IsHasCanReceiveTask(int day) const;
  // On any day that has come.
  bool HasTaskCanGet() const;
  int GetAllCompleteTaskNum() const { return static_cast<int>(Taken.size()); }
};

// The player's first week: PlayerData::Get().Record<PlayerSevenDayTasks>().
struct PlayerSevenDayTasks : SevenDayWeek {
  PlayerSevenDayTasks() : SevenDayWeek{SevenDayDatas, SevenDayPreviewDatas} {}
  void UpdateData(const ::WeeklyTaskInfo& info);
  bool IsBoxWaiting() const;

  bool IsBoxReward = false;  // the box was taken
  bool IsClose = false;
};

// A week that is an event: PlayerData::Get().Record<PlayerSevenDayActivity>().
struct PlayerSevenDayActivity : SevenDayWeek {
  PlayerSevenDayActivity() : SevenDayWeek{ActivitySevenDayDatas, ActivitySevenDayPreviewDatas} {}
  void UpdateData(const ::ActivityWeekTaskInfo& info);
};

}  // namespace game
