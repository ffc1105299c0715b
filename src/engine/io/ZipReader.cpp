/*
 * Unpacks a zip archive one buffer at a time. The constructor walks the whole directory first,
 * checking each name and the sum of the announced sizes, so a refusal there comes before anything
 * is written. Step then keeps its place in Archive between calls: Next is the entry to take, and
 * Output is set only while that entry is partly copied.
 */
#include "engine/io/ZipReader.h"

#include "engine/core/Exceptions.h"
#include "engine/io/Files.h"
#include "engine/io/ReplacingFile.h"
#include "engine/io/ZipFile.h"

namespace engine {

struct ZipReader::Archive {
  Archive(const std::string& path, std::string folder, uint64_t mostBytes)
      : Zip(path), Folder(std::move(folder)), MostBytes(mostBytes) {
    for (int i = 0; i < Zip.Count(); ++i) {
      ZipFile::Entry entry = Zip.At(i);
      // Called for its checks alone; Step works out the path again when it needs it.
      PathOf(entry);
      TotalBytes += entry.Size;
    }
    CheckSize(TotalBytes);
  }

  std::string PathOf(const ZipFile::Entry& entry) const {
    if (entry.IsLink) throw DamagedArchive("the archive holds a link: " + entry.Name);
    try {
      return Files::Inside(Folder, entry.Name);
    } catch (const ArgumentError& error) {
      throw DamagedArchive(error.Message());
    }
  }
  void CheckSize(uint64_t bytes) const {
    if (bytes > MostBytes) throw DamagedArchive("the archive holds more than was announced");
  }

  ZipFile Zip;
  std::string Folder;
  uint64_t MostBytes;
  int Next = 0;
  std::unique_ptr<ReplacingFile> Output;  // of the entry under way
  uint64_t TotalBytes = 0;
  uint64_t DoneBytes = 0;
  std::vector<char> Buffer = std::vector<char>(1 << 20);
};

ZipReader::ZipReader(const std::string& archive, std::string folder, uint64_t mostBytes)
    : m_Archive(std::make_unique<Archive>(archive, std::move(folder), mostBytes)) {}

ZipReader::~ZipReader() = default;

bool ZipReader::Step() {
  Archive& archive = *m_Archive;
  if (!archive.Output) {
    if (archive.Next == archive.Zip.Count()) return false;
    ZipFile::Entry entry = archive.Zip.At(archive.Next);
    std::string path = archive.PathOf(entry);
    if (path.ends_with('/')) {
      Files::MakeFolder(path);
      ++archive.Next;
      return true;
    }
    archive.Zip.Open(archive.Next);
    archive.Output = std::make_unique<ReplacingFile>(path);
  }
  size_t count = archive.Zip.Read(archive.Buffer.data(), archive.Buffer.size());
  archive.DoneBytes += count;
  archive.CheckSize(archive.DoneBytes);  // it may have lied about its sizes
  archive.Output->Write({archive.Buffer.data(), count});
  // A read that doesn't fill the buffer is taken as the end of the entry. An entry of exactly 1
  // MiB fills it once, so it needs a second step, which reads 0 bytes and finishes the file.
  if (count < archive.Buffer.size()) {
    archive.Output->Finish();
    archive.Output = nullptr;
    ++archive.Next;
  }
  return true;
}

float ZipReader::Progress() const {
  const Archive& archive = *m_Archive;
  if (archive.Next == archive.Zip.Count()) return 1;
  // Without this, an archive of nothing but empty files and folders would divide by zero.
  if (archive.TotalBytes == 0) return 0;
  return std::min(1.f, static_cast<float>(archive.DoneBytes) / static_cast<float>(archive.TotalBytes));
}

}  // namespace engine
