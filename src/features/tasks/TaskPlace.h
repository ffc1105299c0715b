#pragma once

namespace game {

enum class ETaskType : int;

// Where tasks of a kind are done.
struct TaskPlace {
  const char* Icon = "icon-tasks";
  const char* Feature = "";  // its door; or none
  void (*Go)() = nullptr;    // the way there, if it is not through that door

  static const TaskPlace& Of(ETaskType kind);

  // Without its feature nobody could finish such a task.
  bool IsThere() const;
  // Some things happen by themselves, wherever the player is.
  bool HasWay() const { return Go || *Feature; }
  // Where he can't go yet, he is told why.
  void Enter() const;
};

}  // namespace game
