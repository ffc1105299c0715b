/*
 * Puts tagged messages on the console behind two gates: the configured level, then a tag filter
 * that the whole process shares. CreateLog drops, formats and routes a line; Exception uses it too
 * and then hands the failure to the crash reports. The calls that listen or ignore change only the
 * filter, so they count from the next line on.
 */
#include "foundation/older/TLog.h"

#include "data/GameConfig.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/device/services/Analytics.h"

namespace game {

using engine::Console;

namespace {

struct Filter {
  bool ListensToAll = true;
  std::set<std::string> Tags;
};
engine::Static<Filter> filter;

}  // namespace

void TLog::CreateLog(LogLevel level, const char* tag, std::string_view format,
                     std::initializer_list<engine::FormatValue> values) {
  if (static_cast<int>(level) < GameConfig::Get().LogLevel) return;
  // Warnings and errors pass whatever the tags say.
  if (level < LogLevel::Warning && !filter->ListensToAll && !filter->Tags.contains(tag)) return;
  std::string line = engine::Format("[{0} {1}] ", tag, level);
  // Without values the text is taken as it stands, so braces in an exception's description are not
  // read as placeholders.
  line += values.size() == 0 ? std::string(format) : engine::FormatAll(format, values);
  if (level == LogLevel::Error)
    Console::Error(line);
  else if (level == LogLevel::Warning)
    Console::Warning(line);
  else
    Console::Log(line);
}

void TLog::Exception(const std::exception_ptr& failure, const char* tag) {
  std::string text = engine::Describe(failure);
  CreateLog(LogLevel::Error, tag, text, {});
  // Without a line break find gives npos, which min turns into the length: the title is then the
  // whole text and the rest is empty.
  size_t end = std::min(text.find('\n'), text.size());
  engine::CrashReports::Get().Report(tag, text.substr(0, end), text.substr(end));
}

void TLog::ListenToAll() {
  filter->ListensToAll = true;
}

void TLog::ListenToNone() {
  filter->ListensToAll = false;
  filter->Tags.clear();
}

// Adds to the tags of earlier calls, which ListenToAll leaves in the set.
void TLog::Listen(const std::vector<std::string>& tags) {
  filter->ListensToAll = false;
  filter->Tags.insert(tags.begin(), tags.end());
}

void TLog::Ignore(const std::vector<std::string>& tags) {
  for (const std::string& tag : tags) filter->Tags.erase(tag);
}

}  // namespace game
