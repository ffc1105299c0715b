#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Exceptions.h"

struct zip;
struct zip_file;

namespace engine {

struct DamagedArchive : InputOutputError {
  using InputOutputError::InputOutputError;
};

// A zip archive, open for reading. What is wrong with it throws DamagedArchive.
class ZipFile {
 public:
  explicit ZipFile(const std::string& path);
  ~ZipFile();
  ZipFile(const ZipFile&) = delete;

  struct Entry {
    std::string Name;  // of a folder: with "/" at its end
    uint64_t Size;
    bool IsLink;
  };
  int Count() const;
  Entry At(int index) const;
  // -1 when there is none.
  int Find(const std::string& name) const;

  void Open(int index);
  // From the entry opened last. Less than asked for means its end; its checksum was right.
  size_t Read(char* to, size_t size);

 private:
  [[noreturn]] void Fail(const std::string& problem) const;
  void CloseEntry();

  std::string m_Path;
  zip* m_Zip;
  zip_file* m_Entry = nullptr;
};

}  // namespace engine
