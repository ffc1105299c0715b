#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/io/Asset.h"

namespace engine {

// Where a bundle's files lie. Names are paths with their ending.
class AssetFiles {
 public:
  virtual ~AssetFiles() = default;
  virtual bool Has(const std::string& file) const = 0;
  virtual std::string Read(const std::string& file) = 0;
  // On the disk; "" for a part of an archive.
  virtual std::string PlaceOf(const std::string&) const { return ""; }
  // In the folder and below it, sorted.
  virtual std::vector<std::string> List(const std::string& folder) const = 0;

  // Throws InputOutputError.
  static std::unique_ptr<AssetFiles> OpenArchive(const std::string& path);
  // The folder need not exist.
  static std::unique_ptr<AssetFiles> OpenFolder(std::string path);
};

struct AssetEnding {
  std::string Text;
  AssetLoader::Function Load;
  AssetLoader::FromDisk Open;  // or none
};
// The type that has files of its own; Object for all others, whose files tell their class.
const std::type_info& AssetKindOf(const std::type_info& type);
const std::vector<AssetEnding>& EndingsOf(const std::type_info& kind);

}  // namespace engine
