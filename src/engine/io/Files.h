#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The device's files. Paths use "/"; what fails throws InputOutputError, unless said otherwise.
class Files {
 public:
  // What was delivered with the program. Only read.
  static std::string PackageFolder();
  // What the player would miss.
  static std::string PersistentFolder();
  // What the system may delete while the program does not run.
  static std::string CacheFolder();

  struct Folders {
    std::string Package, Persistent, Cache;
  };
  static void UseFolders(Folders folders);

  static bool Exists(const std::string& path);
  static std::string Read(const std::string& path);
  // Replaces the whole file at once: after a crash there is the old one or the new one. Makes missing
  // folders.
  static void Write(const std::string& path, std::string_view content);
  // From any thread.
  static void Append(const std::string& path, std::string_view content);

  static void MakeFolder(const std::string& path);
  // The names in a folder, sorted; those of folders end with "/". Empty when there is none.
  static std::vector<std::string> List(const std::string& folder);
  // A file, or a folder with all in it. What can't be deleted is logged, and the rest goes on.
  static void Delete(const std::string& path);
  // On the disk that holds the path.
  static int64_t FreeBytes(const std::string& path);

  // The path below the root that a name from data means. One that leads outside throws ArgumentError.
  static std::string Inside(const std::string& root, std::string_view name);
};

}  // namespace engine
