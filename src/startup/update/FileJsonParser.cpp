/*
 * Reads and writes the JSON lists of resources and compares versions. The constructor checks each
 * path and entry and throws at the first bad one; ReadFile turns that into an empty list, so a
 * damaged list on the disk looks like one without files. SaveTo writes the same keys that the
 * constructor reads.
 */
#include "startup/update/FileJsonParser.h"

#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "foundation/LoggerHelper.h"

namespace game {

using engine::Json;

namespace {

// Also in the folder of the resources, but none of them.
bool IsList(const std::string& path) {
  return path == FileJsonParser::FileName || path == "remote_files.json";
}

void CheckPath(const std::string& path) {
  // The length 3 makes the zero byte one of the forbidden characters; without it the text would
  // end before that byte.
  bool isPlain = !path.empty() && path.find_first_of(std::string_view("\\:\0", 3)) == path.npos;
  // Each part is checked, so "a/../b" is refused as well, though it would end up inside the
  // folder.
  for (const std::string& part : engine::Split(path, "/"))
    if (part.empty() || part == "." || part == "..") isPlain = false;
  if (!isPlain) throw engine::JsonError("the list names a file outside of its folder: " + path);
}

VersionFile ReadEntry(const Json& entry) {
  for (const char* name : {"v", "s", "t"})
    if (!entry.Has(name)) throw engine::JsonError("a file of the list has no \"" + std::string(name) + "\"");
  return {.Version = entry.Text("v"),
          .Size = engine::Narrow<uint32_t>(entry.Long("z")),
          .SpaceSize = engine::Narrow<uint32_t>(entry.Long("s")),
          .FileType = static_cast<EFileType>(entry.Int("t"))};
}

}  // namespace

FileJsonParser::FileJsonParser(std::string_view text) {
  Json list = Json::Parse(text);
  if (!list.Has("v") || !list["data"].IsList()) throw engine::JsonError("this is no list of files");
  SmallVersion = list.Text("v");
  for (const Json& entry : list["data"]) {
    std::string path = entry.Text("u");
    CheckPath(path);
    if (!IsList(path)) FileInfoDict.Set(path, ReadEntry(entry));
  }
}

FileJsonParser FileJsonParser::ReadFile(const std::string& path) {
  if (!engine::Files::Exists(path)) return {};
  try {
    return FileJsonParser(engine::Files::Read(path));
  } catch (const engine::Exception& failure) {
    LoggerHelper::Warning("Parse File Failed with Exception:" + path + ": " + failure.Message());
    return {};
  }
}

void FileJsonParser::SaveTo(const std::string& path) const {
  Json files = Json::NewList();
  for (const auto& [name, file] : FileInfoDict)
    files.Add(Json::NewObject({{"u", name},
                               {"v", file.Version},
                               {"s", file.SpaceSize},
                               {"z", file.Size},
                               {"t", static_cast<int>(file.FileType)}}));
  const std::string text = Json::NewObject({{"v", SmallVersion}, {"data", files}}).WriteIndented();
  // Writes only what has changed, so that a full disk doesn't matter when there was nothing to update.
  if (!engine::Files::Exists(path) || engine::Files::Read(path) != text) engine::Files::Write(path, text);
}

bool FileJsonParser::Lacks(const std::string& path, const VersionFile& file) const {
  const VersionFile* own = FileInfoDict.Find(path);
  // Just the version text counts, not the sizes. VersionManager clears it for files it is about to
  // replace, which makes them missing until the new ones have come.
  return !own || own->Version != file.Version;
}

int CompareVersions(std::string_view a, std::string_view b) {
  // With only a empty this gives 0 - 1 = -1, with only b empty 1, with both 0.
  if (a.empty() || b.empty()) return static_cast<int>(b.empty()) - static_cast<int>(a.empty());
  auto left = engine::Split(a, "."), right = engine::Split(b, ".");
  for (size_t i = 0; i < std::max(left.size(), right.size()); ++i) {
    // Absent parts count as "0", so "1.2" equals "1.2.0".
    std::string x = i < left.size() ? left[i] : "0", y = i < right.size() ? right[i] : "0";
    auto p = engine::FindNumber<int64_t>(x), q = engine::FindNumber<int64_t>(y);
    // Numbers are compared as such: 9 before 10, where text would put "10" first. If either part
    // is no number, both are compared as text.
    auto order = p && q ? *p <=> *q : x <=> y;
    if (order != 0) return order < 0 ? -1 : 1;
  }
  return 0;
}

}  // namespace game
