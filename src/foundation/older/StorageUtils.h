#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

// The folders of the device in which the game may keep files of its own: the phone's storage, its memory
// card, and the engine's folder for the player's files.
class StorageUtils {
 public:
  // Those that can be written, the preferred one first. Found out once.
  static const std::vector<std::string>& PersistentDataPaths();

  // The path of a file in the first folder that holds it; "" when none does.
  static std::string GetPersistentFile(const std::string& relativePath);

  // Replaces the file where it is, or makes it in the first folder that accepts it. False when none does:
  // then the old file stays.
  static bool SaveData(const std::string& relativePath, std::string_view data);
  // In the first folder from a position of the list on.
  static bool SaveData(const std::string& relativePath, std::string_view data, int pathIndex);

  static bool IsDirectoryWritable(const std::string& path);

  // Looks for the device's storage below this folder instead of "/".
  static void SetRootForTest(const std::string& root);
};

}  // namespace game
