#pragma once

#include <cstdint>
#include <string>

namespace engine {

// Small values that stay on the device between runs: an int, a float or a text under a key.
// Changes are written within a second or two, when the program pauses or quits, and by Save.
class Preferences {
 public:
  // 0 or "" when there is no entry, or one of another kind.
  static int Int(const std::string& key);
  static float Float(const std::string& key);
  static std::string Text(const std::string& key);
  static bool Has(const std::string& key);

  static void Set(const std::string& key, int32_t value);
  static void Set(const std::string& key, float value);
  static void Set(const std::string& key, std::string value);
  static void Delete(const std::string& key);

  // Two programs at once would each lose what the other one sets. The first one that says this keeps them
  // until it ends; in any other one, nothing is written from then on.
  static void Claim();
  static bool AreSomebodyElses();

  // Where that fails, as on a full disk, the changes wait, and it is tried again every few seconds.
  static void Save();
  static bool HasFailed();
  // The frame loop asks in each frame: changes that have waited for a moment are saved.
  static void SaveSoon();
};

}  // namespace engine
