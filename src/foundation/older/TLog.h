/*
 * Offers logging by level and tag. The public templates differ only in the level: each packs its
 * arguments into a list of format values and passes it to the one private CreateLog, so filtering
 * and output stay out of the header.
 */
#pragma once

#include <exception>
#include <initializer_list>
#include <string>
#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/core/Format.h"

namespace game {

// Names for the shared tags. A tag is any C string, and the filter compares its text, not its
// address.
struct LogTag {
  static constexpr const char* Default = "_default";
  static constexpr const char* Service = "_service";
  static constexpr const char* AssetWarning = "_asset";
  static constexpr const char* Networking = "_networking";
  static constexpr const char* Config = "_config";
  static constexpr const char* IAP = "_iap";
  static constexpr const char* Analytic = "_analytic";
  static constexpr const char* CheatDetection = "_cheatDetection";
};

// Tagged lines for the console, which new code writes by LoggerHelper: TLog::ErrorFormat(LogTag::Default, "no
// unit {0}", id). Those below the setting LogLevel are dropped.
class TLog {
 public:
  // The order counts: CreateLog compares levels as numbers, with the setting and with Warning,
  // below which the tags decide. A new level belongs where its weight puts it.
  INNER_ENUM(LogLevel, Verbose, Debug, Info, Warning, Error);

  // The list of values lives until CreateLog returns, so temporaries may be passed. Without values
  // the list is empty and the format is written unchanged.
  template <class... Values>
  static void VerboseFormat(const char* tag, std::string_view format, const Values&... values) {
    CreateLog(LogLevel::Verbose, tag, format, {values...});
  }
  template <class... Values>
  static void DebugFormat(const char* tag, std::string_view format, const Values&... values) {
    CreateLog(LogLevel::Debug, tag, format, {values...});
  }
  template <class... Values>
  static void InfoFormat(const char* tag, std::string_view format, const Values&... values) {
    CreateLog(LogLevel::Info, tag, format, {values...});
  }
  template <class... Values>
  static void WarningFormat(const char* tag, std::string_view format, const Values&... values) {
    CreateLog(LogLevel::Warning, tag, format, {values...});
  }
  template <class... Values>
  static void ErrorFormat(const char* tag, std::string_view format, const Values&... values) {
    CreateLog(LogLevel::Error, tag, format, {values...});
  }
  // Goes to the crash reports, too.
  static void Exception(const std::exception_ptr& failure, const char* tag = LogTag::Default);

  // Which tags show below the level Warning: all of them at first.
  static void ListenToAll();
  // Empties the set of tags as well, so a later Listen starts afresh.
  static void ListenToNone();
  static void Listen(const std::vector<std::string>& tags);
  static void Ignore(const std::vector<std::string>& tags);

 private:
  static void CreateLog(LogLevel level, const char* tag, std::string_view format,
                        std::initializer_list<engine::FormatValue> values);
};

}  // namespace game
