#pragma once

#include <cstdint>
#include <limits>
#include <memory>
#include <string>

namespace engine {

// Unpacks an archive into a folder, little by little:
//   ZipReader reader(archive, folder);
//   while (reader.Step()) co_await NextFrame();
// A file appears when it is whole. An archive that is damaged, leads out of the folder, or holds more bytes
// than allowed throws DamagedArchive, mostly before it has changed anything; what can't be written,
// InputOutputError.
class ZipReader {
 public:
  ZipReader(const std::string& archive, std::string folder,
            uint64_t mostBytes = std::numeric_limits<uint64_t>::max());
  ~ZipReader();

  // Unpacks at most 1 MiB. False when everything is there.
  bool Step();
  // From 0 to 1.
  float Progress() const;

 private:
  struct Archive;
  std::unique_ptr<Archive> m_Archive;
};

}  // namespace engine
