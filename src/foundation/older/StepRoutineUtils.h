#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/EnumTable.h"
#include "engine/core/Routine.h"

namespace game {

// What a step of long work tells its runner: whether the frame may end after it.
struct GenInfo {
  INNER_ENUM(Mode, interruptable, nonInterupptable, forceInterrupt, broken);
  GenInfo(std::string text = "", Mode mode = Mode::interruptable) : text(std::move(text)), mode(mode) {}

  std::string text;
  Mode mode;

  std::string ToText() const { return "GenInfo - " + text + " (" + engine::NameOf(mode) + ")"; }
};

// Routines that run others.
class StepRoutineUtils {
 public:
  // Runs as many steps in each frame as fit into so many milliseconds. A step of the first form decides
  // whether the frame may end after it; one of the second ends it by giving true; of the third, only the
  // waits at the end of a frame's share count.
  static engine::Routine GenerateTimer(float milliseconds, engine::StepsOf<GenInfo> routine);
  static engine::Routine GenerateTimer(float milliseconds, engine::StepsOf<bool> routine);
  static engine::Routine GenerateTimer(float milliseconds, std::vector<engine::Routine> routines);

  // A failure ends the routine, is written to the console, and calls the handler.
  static engine::Routine ExceptionHandler(engine::Routine routine, engine::Callback<> handler = {});
};

// Asks a condition now and then, in real time, until it is true or the time is over.
class WaitUntilLimited final : public engine::Wait {
 public:
  WaitUntilLimited(engine::Callback<bool()> predicate, float maxTime, float interval);
  bool Success = false;

  bool KeepWaiting() override;

 private:
  engine::Callback<bool()> m_Predicate;
  float m_Interval;
  double m_WaitUntilTime;
  double m_LastEvalTime = 0;
};

// Something under way that is given up after a while.
class TimeoutAsyncOperation final : public engine::AsyncOperation {
 public:
  TimeoutAsyncOperation(engine::Pin<engine::AsyncOperation> operation, int timeoutMS);

  bool IsDone() const override { return m_Operation->IsDone() || IsTimeout(); }
  // Not done by now, and too late.
  bool IsTimeout() const;

 private:
  engine::Pin<engine::AsyncOperation> m_Operation;
  int64_t m_End;
};

}  // namespace game
