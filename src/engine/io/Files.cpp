/*
 * Wraps the file system for the engine: where the program's folders are, and how files are read,
 * replaced, appended, listed and deleted. The folders are worked out from the program's place and
 * the environment, until UseFolders sets others. Write goes through a ReplacingFile, while Append
 * adds to the file in place under a lock. Names that come from data are turned into paths by
 * Inside.
 */
#include "engine/io/Files.h"

#include <filesystem>

#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/io/OpenFile.h"
#include "engine/io/ReplacingFile.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// The player's folder for such files, by the rules of the desktop.
std::string PlayersFolder(const char* variable, const char* belowHome) {
  // A relative path in the variable is ignored. With HOME=/home/me and no XDG_DATA_HOME, a program
  // called "game" gets /home/me/.local/share/game.
  const char *folder = std::getenv(variable), *home = std::getenv("HOME");
  std::string base = folder && *folder == '/' ? folder : std::string(home ? home : "/tmp") + belowHome;
  return base + "/" + program_invocation_short_name;
}

struct UsualFolders : Files::Folders {
  UsualFolders() {
    std::error_code error;
    fs::path program = fs::read_symlink("/proc/self/exe", error);
    // Two steps up from the program: /opt/game/bin/game leads to /opt/game/content.
    Package = (program.parent_path().parent_path() / "content").string();
    Persistent = PlayersFolder("XDG_DATA_HOME", "/.local/share");
    Cache = PlayersFolder("XDG_CACHE_HOME", "/.cache");
  }
};
Static<UsualFolders> folders;

std::mutex appending;

void DeleteTree(const fs::path& path) {
  std::error_code error;
  // The status of the link itself is asked, so a symbolic link to a folder is removed and what it
  // points to stays. The content goes first, as remove takes only empty folders.
  if (fs::is_directory(fs::symlink_status(path, error)))
    for (const fs::directory_entry& entry : fs::directory_iterator(path, error)) DeleteTree(entry.path());
  fs::remove(path, error);
  if (error) Console::Error("can't delete " + path.string() + ": " + error.message());
}

}  // namespace

std::string Files::PackageFolder() {
  return folders->Package;
}
std::string Files::PersistentFolder() {
  return folders->Persistent;
}
std::string Files::CacheFolder() {
  return folders->Cache;
}
void Files::UseFolders(Folders wanted) {
  static_cast<Folders&>(*folders) = std::move(wanted);
}

bool Files::Exists(const std::string& path) {
  std::error_code error;
  return fs::exists(path, error);
}

std::string Files::Read(const std::string& path) {
  return OpenFile(path, OpenFile::For::Reading).ReadAll();
}

void Files::Write(const std::string& path, std::string_view content) {
  ReplacingFile file(path);
  file.Write(content);
  // Comes after all the content is written; when Write throws, it is not reached.
  file.Finish();
}

void Files::Append(const std::string& path, std::string_view content) {
  std::lock_guard lock(appending);
  // A path without "/" gives an empty folder name here, which MakeFolder accepts without doing
  // anything.
  MakeFolder(path.substr(0, path.rfind('/') + 1));
  OpenFile(path, OpenFile::For::Appending).Write(content);
}

void Files::MakeFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  // What counts is whether the folder is there now, so one that existed before, or that somebody
  // else made meanwhile, is no failure.
  if (!path.empty() && !fs::is_directory(path))
    throw InputOutputError("can't make the folder " + path + ": " + error.message());
}

std::vector<std::string> Files::List(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (const fs::directory_entry& entry : fs::directory_iterator(folder, error))
    names.push_back(entry.path().filename().string() + (entry.is_directory(error) ? "/" : ""));
  // Folders are sorted with their "/", so a walk down the tree gives the order of whole paths:
  // "a.txt" before "a/b".
  std::sort(names.begin(), names.end());
  return names;
}

void Files::Delete(const std::string& path) {
  // Also true for a link whose target is gone, which fs::exists on the path would miss.
  if (std::error_code error; fs::exists(fs::symlink_status(path, error))) DeleteTree(path);
}

int64_t Files::FreeBytes(const std::string& path) {
  std::error_code error;
  fs::space_info space = fs::space(path, error);
  if (error) throw InputOutputError("can't tell the free space of " + path + ": " + error.message());
  return static_cast<int64_t>(std::min<uintmax_t>(space.available, INT64_MAX));
}

std::string Files::Inside(const std::string& root, std::string_view name) {
  std::string path(name);
  std::replace(path.begin(), path.end(), '\\', '/');
  // Dots are resolved in the text alone, so the file need not exist: "a/../b" becomes "b", and
  // "a/../../b" becomes "../b", which is refused. The empty path is tested before begin() is read,
  // since it has no first part.
  fs::path inside = fs::path(path).lexically_normal();
  bool hasDrive = path.size() > 1 && path[1] == ':';
  if (path.empty() || inside.is_absolute() || hasDrive || *inside.begin() == ".." ||
      path.find('\0') != path.npos)
    throw ArgumentError("'" + path + "' leads out of its folder", "name");
  return root + "/" + inside.string();
}

}  // namespace engine
