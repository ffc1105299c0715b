#pragma once

#include <string>
#include <vector>

namespace engine {

struct ZipEntry {
  std::string Name;
  std::string Content;
  uint32_t Mode = 0100644;  // of a Unix file
};

// An archive, uncompressed, with whatever names a sender may think of.
std::string MakeZip(const std::vector<ZipEntry>& entries);

}  // namespace engine
