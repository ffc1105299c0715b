#pragma once

#include <string>
#include <string_view>

namespace engine {

// A file of the operating system, closed at the end. What fails throws InputOutputError.
class OpenFile {
 public:
  enum class For { Reading, Writing, Appending };

  // For writing and appending it is made if missing, readable by the player's account only.
  OpenFile(std::string path, For purpose);
  ~OpenFile();
  OpenFile(const OpenFile&) = delete;

  std::string ReadAll();
  void Write(std::string_view content);
  int Number() const { return m_Number; }
  // With what errno says.
  [[noreturn]] void Fail(const char* problem) const;

 private:
  std::string m_Path;
  int m_Number;
};

}  // namespace engine
