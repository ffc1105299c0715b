#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/EnumTable.h"

class TaskInfo;

namespace game {

enum class ETaskType : int;
struct TaskProgress;
struct TaskPrototype;

ENUM(TaskType, Trashy, Main, Daily, Trigger);
ENUM(TaskState, NotComplete, OnReceive, Complete);  // OnReceive: the reward waits

struct TaskData {
  explicit TaskData(const ::TaskInfo& task);
  void UpdateTask(const ::TaskInfo& task);
  void OnUpdateParam(const TaskProgress& progress);

  int TaskGroupId;  // by which the server knows it
  game::TaskType TaskType;
  TaskState State = TaskState::NotComplete;
  int TaskValue = 0;           // of Proto->Progress
  const TaskPrototype* Proto;  // never none
  int64_t EndTimer = 0;        // of a trigger task, by the server's clock in milliseconds
  std::string ChapterNameKey;  // these three of main tasks only
  int Chapter = 0, ShowWidght = 0;

  // Leads the player to where it is done.
  void GoToTask() const;

  bool IsOver() const;         // trigger tasks end
  bool IsDailyUnLock() const;  // daily ones wait for a stage of the story

 private:
  int ValueAfter(const TaskProgress& progress) const;
  void SetValue(int value);
};

}  // namespace game
