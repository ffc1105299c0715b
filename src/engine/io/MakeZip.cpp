/*
 * Builds a zip archive in memory, with each content stored uncompressed. One pass over the entries
 * grows two strings, the local files and the central directory, which are joined at the end and
 * followed by the end record.
 */
#include "engine/io/MakeZip.h"

namespace engine {

namespace {

uint32_t Checksum(const std::string& content) {
  uint32_t sum = ~0u;
  for (char c : content) {
    sum ^= static_cast<uint8_t>(c);
    for (int bit = 0; bit < 8; ++bit) sum = sum >> 1 ^ (sum & 1 ? 0xEDB88320 : 0);
  }
  return ~sum;
}

template <class... T>
std::string Pack(T... numbers) {
  // The type of each number decides how many bytes it takes: a uint16_t gives two, a uint32_t
  // four.
  std::string bytes;
  (bytes.append(reinterpret_cast<const char*>(&numbers), sizeof numbers), ...);
  return bytes;
}

}  // namespace

std::string MakeZip(const std::vector<ZipEntry>& entries) {
  std::string files, directory;
  for (const ZipEntry& entry : entries) {
    auto size = static_cast<uint32_t>(entry.Content.size());
    uint16_t version = 20, unixVersion = 3 << 8 | 20, nameSize = static_cast<uint16_t>(entry.Name.size()),
             none = 0;
    std::string common =
        Pack(version, none, none, none, none, Checksum(entry.Content), size, size, nameSize, none);
    // This goes before the entry is added to files, whose size is still the offset of its local
    // header, 0 for the first one. The mode stands in the upper 16 bits.
    directory += "PK\1\2" + Pack(unixVersion) + common +
                 Pack(none, none, none, entry.Mode << 16, static_cast<uint32_t>(files.size())) + entry.Name;
    files += "PK\3\4" + common + entry.Name + entry.Content;
  }
  auto count = static_cast<uint16_t>(entries.size());
  uint16_t none = 0;
  return files + directory + "PK\5\6" +
         Pack(none, none, count, count, static_cast<uint32_t>(directory.size()),
              static_cast<uint32_t>(files.size()), none);
}

}  // namespace engine
