/*
 * Writes each message to the console and to a file for the current day, if its level is switched
 * on. The public methods build the line, Mirror sends it to the console and WriteLine appends it
 * to the file. Lines that others write to the console arrive through ProcessExceptionReport and go
 * only to the file. The level mask and the counters are atomic, as the threads share them, while
 * the mirroring flag belongs to one thread. Init resets the mask and the size count.
 */
#include "foundation/LoggerHelper.h"

#include "engine/core/DateTime.h"
#include "engine/core/Stack.h"
#include "engine/core/Text.h"
#include "engine/io/Files.h"

namespace game {

using engine::Console;
using engine::LogType;

namespace {

// The sum of the six level bits: 1 + 2 + 4 + 8 + 16 + 32.
constexpr int AllLevels = 63;
constexpr int DaysKept = 7;  // today included

// An error in each frame says nothing new, and would fill a phone.
constexpr int64_t LongestRun = 16 << 20;  // in bytes

std::atomic<int> levels = AllLevels;
std::atomic<uint64_t> debugLines = 0;
std::atomic<int64_t> bytesOfRun = 0;

// Set while this logger writes to the console, which must not come back to the file: on a full disk it would
// never end.
thread_local bool isMirroring = false;

std::string Folder() {
  return engine::Files::PersistentFolder() + "/log";
}

std::string FileName(const engine::DateTime& date) {
  return "log_" + date.ToText("yyyyMMdd") + ".txt";
}

bool IsOn(LogLevel level) {
  return (levels & static_cast<int>(level)) != 0;
}

// Without the flag, a mirrored line would come back through ProcessExceptionReport and stand in
// the file twice.
void Mirror(void (*write)(const std::string&), const std::string& message) {
  isMirroring = true;
  write(message);
  isMirroring = false;
}

void WriteLine(const std::string& body) {
  // Each caller gets the total before its own line, so just one line crosses the limit, whatever
  // the threads do. At 16,777,200 bytes a body of 100 is still written, with the closing note; the
  // next caller sees 16,777,300 and returns. Time stamps aren't counted.
  const int64_t before = bytesOfRun.fetch_add(std::ssize(body));
  if (before > LongestRun) return;
  const bool isLast = before + std::ssize(body) > LongestRun;
  auto now = engine::DateTime::Now();
  try {
    engine::Files::Append(Folder() + "/" + FileName(now),
                          now.ToText("yyyy-MM-dd HH:mm:ss,fff") + body + "\n" +
                              (isLast ? "There was more in this run.\n" : ""));
  } catch (const std::exception& failure) {
    Mirror(&Console::Error, failure.what());
  }
}

// "UnitView.OnHit(): " of "void game::UnitView::OnHit(int)".
std::string Location(bool isShown, const std::source_location& caller) {
  if (!isShown) return "";
  std::string name = caller.function_name();
  // Without a '(' the whole name stays, as find then gives the largest size. In the same way,
  // without a space rfind + 1 wraps to 0 and nothing is erased below.
  name.resize(std::min(name.find('('), name.size()));
  name.erase(0, name.rfind(' ') + 1);
  std::vector<std::string> names = engine::Split(name, "::");
  size_t count = names.size();
  return (count > 1 ? names[count - 2] + "." : "") + names[count - 1] + "(): ";
}

std::string StackOfInnermost(std::exception_ptr failure) {
  std::string stack;
  while (failure) {
    try {
      // Emptied before the throw, so that the loop ends unless an engine::Exception supplies an
      // inner failure. An inner one of another type leaves the stack found so far.
      std::rethrow_exception(std::exchange(failure, nullptr));
    } catch (const engine::Exception& e) {
      stack = e.Stack();
      failure = e.Inner();
    } catch (...) {
    }
  }
  return stack;
}

}  // namespace

void LoggerHelper::Debug(const std::string& message, bool isShowStack, std::source_location caller) {
  if (!IsOn(LogLevel::DEBUG)) return;
  const std::string line = Location(isShowStack, caller) + message;
  Mirror(&Console::Log, line);
  // The index counts debug lines that pass the mask, even those the size limit drops, and Init
  // doesn't reset it.
  WriteLine(" [DEBUG]: " + line + " Index = " + std::to_string(debugLines++));
}

void LoggerHelper::Info(const std::string& message, bool isShowStack, std::source_location caller) {
  if (!IsOn(LogLevel::INFO)) return;
  const std::string line = Location(isShowStack, caller) + message;
  Mirror(&Console::Log, line);
  WriteLine(" [INFO]: " + line);
}

void LoggerHelper::Warning(const std::string& message, bool isShowStack, std::source_location caller) {
  if (!IsOn(LogLevel::WARNING)) return;
  const std::string line = Location(isShowStack, caller) + message;
  Mirror(&Console::Warning, line);
  WriteLine(" [WARNING]: " + line);
}

void LoggerHelper::Error(const std::string& message, bool isShowStack) {
  if (!IsOn(LogLevel::ERROR)) return;
  Mirror(&Console::Error, message);  // it adds the stack itself
  WriteLine(" [ERROR]: " + message + "\n" + (isShowStack ? engine::CurrentStack() : ""));
}

void LoggerHelper::Except(const std::exception_ptr& failure, const std::string& message) {
  if (!IsOn(LogLevel::EXCEPT)) return;
  std::string text = message.empty() ? "" : message + "\n";
  try {
    // Rethrowing is the way to look into an exception_ptr; it must not be null.
    std::rethrow_exception(failure);
  } catch (const std::exception& e) {
    text += e.what();
  } catch (...) {
    text += "unknown exception";
  }
  Mirror(&Console::Error, text);
  WriteLine(" [EXCEPT]: " + text + StackOfInnermost(failure));
}

void LoggerHelper::ProcessExceptionReport(const std::string& message, const std::string& stack,
                                          LogType type) {
  if (isMirroring) return;
  // Types not named here count as DEBUG, so masking that level silences them too.
  LogLevel level = type == LogType::Error       ? LogLevel::ERROR
                   : type == LogType::Warning   ? LogLevel::WARNING
                   : type == LogType::Exception ? LogLevel::EXCEPT
                                                : LogLevel::DEBUG;
  if (IsOn(level)) WriteLine(" [SYS_" + engine::NameOf(level) + "]: " + message + "\n" + stack);
}

void LoggerHelper::Init() {
  levels = AllLevels;
  bytesOfRun = 0;
  // Today counts as one of the seven: on 20240310 this is log_20240304.txt, which stays, while
  // log_20240303.txt goes.
  std::string oldest = FileName(engine::DateTime::Now().AddDays(1 - DaysKept));
  for (const std::string& name : engine::Files::List(Folder())) {
    // Other files in the folder are left alone. With equal length and zero-padded dates, comparing
    // names compares days.
    bool isLog = name.size() == oldest.size() && name.starts_with("log_") && name.ends_with(".txt") &&
                 std::all_of(name.begin() + 4, name.end() - 4, [](char c) { return c >= '0' && c <= '9'; });
    if (isLog && name < oldest) engine::Files::Delete(Folder() + "/" + name);
  }
}

LogLevel LoggerHelper::Mask(LogLevel stopped) {
  int bits = static_cast<int>(stopped);
  int before = levels;
  // A failed exchange reloads `before`, so the test is made again on the new value. From 63,
  // stopping INFO and WARNING (6) leaves 57; stopping WARNING and ERROR (12) after that changes
  // nothing, as WARNING is already off.
  while ((before & bits) == bits && !levels.compare_exchange_weak(before, before & ~bits)) {
  }
  return static_cast<LogLevel>(levels.load());
}

}  // namespace game
