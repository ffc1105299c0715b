#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

class OpenFile;

// A file that is written beside the present one and takes its place when it is whole. Two writers of the same
// file, in this process or another, wait for each other.
class ReplacingFile {
 public:
  explicit ReplacingFile(std::string path);
  ~ReplacingFile();

  void Write(std::string_view content);
  void Finish();

 private:
  std::string m_Path;
  std::string m_NewPath;
  std::unique_ptr<OpenFile> m_File;
};

}  // namespace engine
