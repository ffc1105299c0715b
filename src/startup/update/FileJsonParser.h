#pragma once

#include <string>

#include "engine/core/EnumTable.h"
#include "engine/core/OrderedMap.h"

namespace game {

ENUM(EFileType, INVALID, Bundle);

// A file as a list has it.
struct VersionFile {
  std::string Version;     // two are the same when their texts are
  uint32_t Size = 0;       // bytes to download
  uint32_t SpaceSize = 0;  // bytes on the disk
  EFileType FileType = EFileType::INVALID;
};

// A list of resources, "files.json": those on this device, in the package, or at the publisher. Paths lie
// below the folder of the resources; no list can name a file outside of it.
class FileJsonParser {
 public:
  static constexpr const char* FileName = "files.json";

  std::string SmallVersion;                                   // of all of them together; "" is older than any
  engine::OrderedMap<std::string, VersionFile> FileInfoDict;  // by path

  FileJsonParser() = default;
  // Throws an Exception that says what is wrong.
  explicit FileJsonParser(std::string_view text);
  // Empty when there is no file, or a damaged one.
  static FileJsonParser ReadFile(const std::string& path);
  void SaveTo(const std::string& path) const;

  // In another version, or not at all.
  bool Lacks(const std::string& path, const VersionFile& file) const;
};

// Below 0 when the first version is the older one, 0 when they are equal: "1.9" is older than "1.10", and ""
// than all others.
int CompareVersions(std::string_view a, std::string_view b);

}  // namespace game
