#pragma once

#include <exception>
#include <source_location>
#include <string>

#include "engine/core/Console.h"
#include "engine/core/EnumTable.h"

namespace game {

ENUM(LogLevel, NONE, DEBUG = 1, INFO = 2, WARNING = 4, ERROR = 8, EXCEPT = 16, CRITICAL = 32);
constexpr LogLevel operator|(LogLevel a, LogLevel b) {
  return static_cast<LogLevel>(static_cast<int>(a) | static_cast<int>(b));
}

// The log of the game: what new code writes to. Each line shows on the console, and stays for a week in the
// folder "log" of the player's files. From any thread. What the engine writes to its console comes here, too,
// and a mistake in content, which would be found again and again, is told there by engine::Console::Mistake.
class LoggerHelper {
 public:
  // With `isShowStack` a line tells where it comes from: the calling method, or for errors the whole stack.
  static void Debug(const std::string& message, bool isShowStack = false,
                    std::source_location caller = std::source_location::current());
  static void Info(const std::string& message, bool isShowStack = false,
                   std::source_location caller = std::source_location::current());
  static void Warning(const std::string& message, bool isShowStack = false,
                      std::source_location caller = std::source_location::current());
  static void Error(const std::string& message, bool isShowStack = true);
  static void Except(const std::exception_ptr& failure, const std::string& message = "");

  // Deletes the files older than a week. All levels are written again.
  static void Init();
  // Stops lines of these levels, if all of them are still written. Answers the levels that are left.
  static LogLevel Mask(LogLevel levels);
  // For lines of the console: a listener for engine::Console::Subscribe.
  static void ProcessExceptionReport(const std::string& message, const std::string& stack,
                                     engine::LogType type);
};

}  // namespace game
