/*
 * Reads a zip archive with libzip, one entry at a time. Count, At and Find ask its directory; Open
 * chooses an entry by index, and Read takes its bytes in order until the next Open. Open must come
 * before Read.
 */
#include "engine/io/ZipFile.h"

#include <sys/stat.h>
#include <zip.h>

namespace engine {

ZipFile::ZipFile(const std::string& path) : m_Path(path) {
  int code = 0;
  m_Zip = zip_open(path.c_str(), ZIP_RDONLY, &code);
  if (m_Zip) return;
  zip_error_t error;
  zip_error_init_with_code(&error, code);
  // Without an archive to ask, the text comes from the code. It is copied before zip_error_fini
  // releases it.
  std::string problem = zip_error_strerror(&error);
  zip_error_fini(&error);
  Fail(problem);
}

ZipFile::~ZipFile() {
  // The entry belongs to the archive and is closed before it.
  CloseEntry();
  zip_discard(m_Zip);
}

int ZipFile::Count() const {
  return static_cast<int>(zip_get_num_entries(m_Zip, 0));
}

ZipFile::Entry ZipFile::At(int index) const {
  zip_stat_t entry;
  if (zip_stat_index(m_Zip, index, 0, &entry) != 0 || !(entry.valid & ZIP_STAT_NAME))
    Fail(zip_strerror(m_Zip));
  uint8_t system = 0;
  uint32_t attributes = 0;
  zip_file_get_external_attributes(m_Zip, index, 0, &system, &attributes);
  // On Unix the upper 16 bits hold the file mode, as MakeZip writes it. If the attributes can't be
  // had, both stay 0, and the entry counts as no link.
  bool isLink = system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
  return {entry.name, entry.valid & ZIP_STAT_SIZE ? entry.size : 0, isLink};
}

int ZipFile::Find(const std::string& name) const {
  return static_cast<int>(zip_name_locate(m_Zip, name.c_str(), 0));
}

void ZipFile::Open(int index) {
  CloseEntry();
  m_Entry = zip_fopen_index(m_Zip, index, 0);
  if (!m_Entry) Fail(zip_strerror(m_Zip));
}

size_t ZipFile::Read(char* to, size_t size) {
  size_t done = 0;
  // zip_fread may give less than asked for, and 0 only at the end: of 10 bytes asked for with 4
  // left, 4 are answered.
  while (done < size) {
    zip_int64_t count = zip_fread(m_Entry, to + done, size - done);
    if (count < 0) Fail(zip_file_strerror(m_Entry));
    if (count == 0) break;
    done += static_cast<size_t>(count);
  }
  return done;
}

void ZipFile::CloseEntry() {
  // Set to null as it is closed, so that the destructor doesn't close it again.
  if (m_Entry) zip_fclose(std::exchange(m_Entry, nullptr));
}

void ZipFile::Fail(const std::string& problem) const {
  throw DamagedArchive("can't read the archive " + m_Path + ": " + problem);
}

}  // namespace engine
