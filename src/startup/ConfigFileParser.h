#pragma once

#include <map>
#include <string>

namespace game {

// What has to be known before anything is downloaded: the files "config.ini" and "config_extend_en.ini" of
// the package. A later file adds to the earlier ones.
//   [SETTING]
//   # The store through which this build is sold
//   CONFIG_OF_PLATFORM_NAME = Test;
class ConfigFileParser {
 public:
  static ConfigFileParser& Instance();

  // Reads until the first line that is none of these.
  void ParseWithFileContent(std::string_view content);
  // "" when there is none.
  std::string GetValue(const std::string& section, const std::string& key) const;
  static std::string Setting(const std::string& key) { return Instance().GetValue("SETTING", key); }

  // Where these files lie, and the others that the program brings along for its start.
  static std::string PackagePath(const std::string& name);

 private:
  std::map<std::string, std::map<std::string, std::string>> m_Sections;
};

}  // namespace game
