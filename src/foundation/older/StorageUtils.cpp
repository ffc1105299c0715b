/*
 * Finds the folders that can hold persistent files, and reads and writes files in them by relative
 * path. The list is built on first use and then shared by all calls; its order is the order of
 * preference for both searching and saving. A failed write is logged and answered with false,
 * which lets a save move on to the next folder.
 */
#include "foundation/older/StorageUtils.h"

#include "engine/core/Console.h"
#include "engine/core/Hash.h"
#include "engine/core/Static.h"
#include "engine/io/Files.h"

namespace game {

using engine::Console;
using engine::Files;

namespace {

struct State {
  std::string Root;
  std::vector<std::string> Folders;
};
engine::Static<State> state;

bool Write(const std::string& path, std::string_view data) {
  try {
    Files::Write(path, data);
    return true;
  } catch (const std::exception&) {
    Console::Warning("couldn't save data to: " + path);
    Console::Exception(std::current_exception());
    return false;
  }
}

// The folder, made if only it itself was missing; "" when it can't be used.
std::string EnsureFolder(const std::string& path) {
  // Only the last part of the path may be missing: without "/storage", "/storage/sdcard0" is not
  // made.
  if (!Files::Exists(path.substr(0, path.rfind('/')))) return "";
  try {
    if (!Files::Exists(path)) {
      Console::Log("creating directory: " + path);
      Files::MakeFolder(path);
    }
  } catch (const std::exception&) {
    Console::Exception(std::current_exception());
    return "";
  }
  if (StorageUtils::IsDirectoryWritable(path)) return path;
  Console::Warning("persistent data path not writable: " + path);
  return "";
}

// Adds at most one folder, the first that works, and none if all fail.
void AddFirstUsable(const std::vector<std::string>& candidates) {
  for (const std::string& candidate : candidates) {
    std::string folder = EnsureFolder(state->Root + candidate);
    if (folder.empty()) continue;
    state->Folders.push_back(folder);
    return;
  }
}

}  // namespace

const std::vector<std::string>& StorageUtils::PersistentDataPaths() {
  auto& folders = state->Folders;
  // A filled list is never searched for again, so a folder that becomes usable later is not
  // noticed.
  if (!folders.empty()) return folders;
  AddFirstUsable({"/storage/emulated/0/Android/data/bastionar/files", "/data/data/bastionar/files"});
  AddFirstUsable({"/storage/sdcard0", "/storage/sdcard1", "/mnt/sdcard"});
  std::string own = Files::PersistentFolder();
  // The program's own folder is added without a test, as the last resort, and not twice if a
  // candidate was the same.
  if (std::find(folders.begin(), folders.end(), own) == folders.end()) folders.push_back(own);
  return folders;
}

std::string StorageUtils::GetPersistentFile(const std::string& relativePath) {
  if (relativePath.empty()) return "";
  for (const std::string& folder : PersistentDataPaths())
    if (std::string path = Files::Inside(folder, relativePath); Files::Exists(path)) return path;
  return "";
}

bool StorageUtils::SaveData(const std::string& relativePath, std::string_view data) {
  std::string present = GetPersistentFile(relativePath);
  // The file is overwritten where it already lies before other folders are tried, since a search
  // stops at the first folder that has it.
  if (!present.empty() && Write(present, data)) return true;
  if (!SaveData(relativePath, data, 0)) return false;
  // The new file is safe elsewhere; the old one would hide it.
  if (!present.empty() && present != GetPersistentFile(relativePath)) Files::Delete(present);
  return true;
}

bool StorageUtils::SaveData(const std::string& relativePath, std::string_view data, int pathIndex) {
  const auto& folders = PersistentDataPaths();
  // Starts at the given folder, so 1 passes over the first. An index past the end, or a negative
  // one, which becomes huge as size_t, tries no folder and gives false.
  for (size_t i = static_cast<size_t>(pathIndex); i < folders.size(); ++i)
    if (Write(Files::Inside(folders[i], relativePath), data)) return true;
  Console::Warning("couldn't save data to any persistent data path");
  return false;
}

bool StorageUtils::IsDirectoryWritable(const std::string& path) {
  if (!Files::Exists(path)) return false;
  // Writing is the real test of permission; a fresh unique name keeps the probe from overwriting
  // an existing file.
  std::string probe = path + "/" + engine::NewUuid();
  try {
    Files::Write(probe, "");
  } catch (const std::exception&) {
    return false;
  }
  Files::Delete(probe);
  return true;
}

// Also empties the list, so that the next call searches again under the new root. The root goes
// before the fixed candidates, not before the program's own folder.
void StorageUtils::SetRootForTest(const std::string& root) {
  *state = {root, {}};
}

}  // namespace game
