#pragma once

#include <string>

#include "engine/core/Callback.h"

namespace engine {

enum class LogType { Error, Assert, Warning, Log, Exception };

// The program's console. Safe from any thread. Error level means that something is wrong.
class Console {
 public:
  static void Log(const std::string& message);
  static void Warning(const std::string& message);
  static void Error(const std::string& message);
  // A mistake in content or data, which the message explains: an error without a stack, and only once.
  static void Mistake(const std::string& message);
  // Writes what failed, in which object if that is known, and the stack.
  static void Exception(const std::exception_ptr& failure, const Object* in = nullptr);

  // Gets every message with its stack (errors and exceptions only) and type, on the thread that wrote it.
  // What a subscriber writes itself does not come back to it.
  using Listener = Callback<void(const std::string& message, const std::string& stack, LogType type)>;
  static void Subscribe(Listener listener);
  static void Unsubscribe(const Listener& listener);

  // How many errors and exceptions have been written in this run.
  static int ErrorCount();

  // For tests: errors that it says yes to are not printed, and have no stack. Listeners get them.
  static void SetExpectationForTest(Callback<bool(const std::string& message)> isExpected);

 private:
  static void Write(LogType type, const std::string& message, const std::string& stack);
};

// Runs a hook, a callback or a step of a routine. An exception is written to the console, and the frame goes
// on.
template <class F>
bool Guarded(F&& function, const Object* in = nullptr) {
  try {
    function();
    return true;
  } catch (...) {
    Console::Exception(std::current_exception(), in);
    return false;
  }
}

}  // namespace engine
