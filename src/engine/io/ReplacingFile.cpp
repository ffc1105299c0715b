/*
 * Writes to a neighbouring ".new" file and renames it over the real path, so that the old content
 * stays until the new one is whole. The constructor waits for the lock and empties the neighbour,
 * Write appends, and Finish must come last.
 */
#include "engine/io/ReplacingFile.h"

#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/io/Files.h"
#include "engine/io/OpenFile.h"

namespace engine {

namespace {

// Whether the path still leads to the open file.
bool IsAt(const std::string& path, const OpenFile& file) {
  // After another writer's rename, the path leads nowhere or to a newer file with another inode,
  // and the lock we got is on the wrong one.
  struct stat opened, present;
  return fstat(file.Number(), &opened) == 0 && stat(path.c_str(), &present) == 0 &&
         opened.st_ino == present.st_ino;
}

}  // namespace

ReplacingFile::ReplacingFile(std::string path) : m_Path(std::move(path)), m_NewPath(m_Path + ".new") {
  Files::MakeFolder(m_Path.substr(0, m_Path.rfind('/') + 1));
  do {
    m_File = std::make_unique<OpenFile>(m_NewPath, OpenFile::For::Writing);
    if (flock(m_File->Number(), LOCK_EX) != 0) m_File->Fail("can't lock");
    // While we waited, another writer may have finished the file.
  } while (!IsAt(m_NewPath, *m_File));
  // Only now, under the lock, is what lies there no longer somebody's unfinished work.
  if (ftruncate(m_File->Number(), 0) != 0) m_File->Fail("can't write");
}

ReplacingFile::~ReplacingFile() {
  // Without Finish the partial file goes, while the lock is still held.
  if (m_File) unlink(m_NewPath.c_str());
}

void ReplacingFile::Write(std::string_view content) {
  m_File->Write(content);
}

void ReplacingFile::Finish() {
  // The content must be on the disk before the name leads to it.
  if (fsync(m_File->Number()) != 0 || rename(m_NewPath.c_str(), m_Path.c_str()) != 0)
    m_File->Fail("can't finish");
  // Gives up the lock, and keeps the destructor from removing a file that the next writer may have
  // made.
  m_File = nullptr;
}

}  // namespace engine
