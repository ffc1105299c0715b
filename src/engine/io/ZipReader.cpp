#include "engine/io/ZipReader.h"

#include "engine/core/Exceptions.h"
#include "engine/io/Files.h"
#include "engine/io/ReplacingFile.h"
#include "engine/io/ZipFile.h"

namespace engine {

struct ZipReader::Archive {
  Archive(const std::string& path, std::string folder) : Zip(path), Folder(std::move(folder)) {
    for (int i = 0; i < Zip.Count(); ++i) TotalBytes += Zip.At(i).Size;
  }

  ZipFile Zip;
  std::string Folder;
  int Next = 0;
  std::unique_ptr<ReplacingFile> Output;  // of the entry under way
  uint64_t TotalBytes = 0;
  uint64_t DoneBytes = 0;
  std::vector<char> Buffer = std::vector<char>(1 << 20);
};

ZipReader::ZipReader(const std::string& archive, std::string folder)
    : m_Archive(std::make_unique<Archive>(archive, std::move(folder))) {}

ZipReader::~ZipReader() = default;

bool ZipReader::Step() {
  Archive& archive = *m_Archive;
  if (!archive.Output) {
    if (archive.Next == archive.Zip.Count()) return false;
    ZipFile::Entry entry = archive.Zip.At(archive.Next);
    if (entry.IsLink) throw InputOutputError("the archive holds a link: " + entry.Name);
    std::string path = Files::Inside(archive.Folder, entry.Name);
    if (path.ends_with('/')) {
      Files::MakeFolder(path);
      ++archive.Next;
      return true;
    }
    archive.Zip.Open(archive.Next);
    archive.Output = std::make_unique<ReplacingFile>(path);
  }
  size_t count = archive.Zip.Read(archive.Buffer.data(), archive.Buffer.size());
  archive.Output->Write({archive.Buffer.data(), count});
  archive.DoneBytes += count;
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
  if (archive.TotalBytes == 0) return 0;
  return std::min(1.f, static_cast<float>(archive.DoneBytes) / static_cast<float>(archive.TotalBytes));
}

}  // namespace engine
