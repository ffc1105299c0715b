/*
 * Wraps a file descriptor: the constructor opens it or throws, so that the other methods have a
 * valid number, and the destructor closes it. Reading and writing loop, because the system may
 * transfer less than it was asked for.
 */
#include "engine/io/OpenFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/core/Exceptions.h"

namespace engine {

OpenFile::OpenFile(std::string path, For purpose) : m_Path(std::move(path)) {
  // Writing does not empty the file, since another process may hold a lock on it and be at work.
  // ReplacingFile truncates its file itself once it has the lock.
  int flags = purpose == For::Reading   ? O_RDONLY
              : purpose == For::Writing ? O_WRONLY | O_CREAT
                                        : O_WRONLY | O_CREAT | O_APPEND;
  m_Number = open(m_Path.c_str(), flags | O_CLOEXEC, 0600);
  if (m_Number < 0) Fail("can't open");
}

OpenFile::~OpenFile() {
  close(m_Number);
}

std::string OpenFile::ReadAll() {
  struct stat file;
  if (fstat(m_Number, &file) != 0) Fail("can't read");
  // As long as it is now: whoever goes on writing would keep this reading. Some system files claim to be
  // empty.
  size_t length = static_cast<size_t>(file.st_size), size = 0;
  std::string content;
  // A length of 0 reads in steps of 4096 until read answers 0. A file that has shrunk also ends
  // there, and the surplus is cut off below.
  while (length == 0 || size < length) {
    content.resize(length ? length : size + 4096);
    ssize_t count = read(m_Number, content.data() + size, content.size() - size);
    if (count < 0) Fail("can't read");
    if (count == 0) break;
    size += static_cast<size_t>(count);
  }
  content.resize(size);
  return content;
}

void OpenFile::Write(std::string_view content) {
  while (!content.empty()) {
    ssize_t count = write(m_Number, content.data(), content.size());
    // After EINTR nothing was written, and the same content is tried again.
    if (count < 0 && errno != EINTR) Fail("can't write");
    if (count > 0) content.remove_prefix(static_cast<size_t>(count));
  }
}

void OpenFile::Fail(const char* problem) const {
  throw InputOutputError(std::string(problem) + " " + m_Path + ": " + std::strerror(errno));
}

}  // namespace engine
