/*
 * Reads sections of "key = value;" lines into one nested map and looks values up in it. The map
 * outlives each call, so a later file overrides equal keys and leaves the rest.
 */
#include "startup/ConfigFileParser.h"

#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/io/Files.h"
#include "foundation/LoggerHelper.h"

namespace game {

ConfigFileParser& ConfigFileParser::Instance() {
  static engine::Static<ConfigFileParser> instance;
  return *instance;
}

std::string ConfigFileParser::PackagePath(const std::string& name) {
  return engine::Files::PackageFolder() + "/resources/Start/" + name;
}

void ConfigFileParser::ParseWithFileContent(std::string_view content) {
  std::map<std::string, std::string>* section = nullptr;
  for (const std::string& ended : engine::Split(content, "\n")) {
    // With a carriage return left at its end, a line would fail the checks for ']' and ';'.
    std::string line = engine::Replace(ended, "\r", "");
    if (line.empty() || line.starts_with('#')) continue;
    if (line.starts_with('[') && line.ends_with(']')) {
      section = &m_Sections[line.substr(1, line.size() - 2)];
      continue;
    }
    size_t equals = line.find('=');
    // What was read before such a line stays in force.
    if (!section || equals == line.npos || !line.ends_with(';'))
      return LoggerHelper::Warning("The configuration ends at a line that makes no sense: " + line);
    // Leaves out '=' and ';': in "A = Test;" equals is 2 and the size 9, so five characters from
    // index 3 remain.
    std::string value = line.substr(equals + 1, line.size() - equals - 2);
    (*section)[engine::Trim(line.substr(0, equals))] = engine::Trim(value);
  }
}

// Only a missing section is logged; a missing key quietly gives "".
std::string ConfigFileParser::GetValue(const std::string& section, const std::string& key) const {
  auto found = m_Sections.find(section);
  if (found == m_Sections.end()) {
    LoggerHelper::Warning("Config Section [" + section + "] has no Key [" + key + "]");
    return "";
  }
  auto value = found->second.find(key);
  return value == found->second.end() ? "" : value->second;
}

}  // namespace game
