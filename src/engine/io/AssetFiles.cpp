/*
 * Gives bundles one view of their files, whether these lie in a zip archive or in a folder, and
 * keeps the table of loaders by asset type. AssetLoader constants fill the table while the program
 * starts. Later a bundle turns a type into its kind, goes through the endings of that kind, and
 * reads the matching file through AssetFiles.
 */
#include "engine/io/AssetFiles.h"

#include "engine/io/Files.h"
#include "engine/io/ZipFile.h"

namespace engine {

namespace {

class ArchiveFiles final : public AssetFiles {
 public:
  explicit ArchiveFiles(const std::string& path) : m_Zip(path) {
    // When an archive holds a name twice, emplace keeps the first entry.
    for (int i = 0; i < m_Zip.Count(); ++i) m_Entries.emplace(m_Zip.At(i).Name, i);
  }

  bool Has(const std::string& file) const override { return m_Entries.contains(file); }

  std::string Read(const std::string& file) override {
    int entry = m_Entries.at(file);
    m_Zip.Open(entry);
    std::string content;
    // The size is what the archive claims.
    size_t part = std::min<uint64_t>(m_Zip.At(entry).Size, 64 << 20) + 1, count = 0;
    // A part is one byte larger than the claimed size, so a true claim ends after one pass: for
    // 100 bytes, 100 of 101 arrive, and a short part means the end. If more comes than was
    // claimed, or the file is larger than 64 MiB, the loop goes on.
    do {
      size_t size = content.size();
      content.resize(size + part);
      count = m_Zip.Read(content.data() + size, part);
      content.resize(size + count);
    } while (count == part);
    return content;
  }

  std::vector<std::string> List(const std::string& folder) const override {
    std::vector<std::string> files;
    // Names with the same beginning are neighbours in the sorted map, so the walk can stop at the
    // first that differs. The folder needs its "/" at the end: "ui" would also match "ui2/a.png".
    for (auto entry = m_Entries.lower_bound(folder);
         entry != m_Entries.end() && entry->first.starts_with(folder); ++entry)
      files.push_back(entry->first);
    return files;
  }

 private:
  ZipFile m_Zip;
  std::map<std::string, int> m_Entries;
};

class FolderFiles final : public AssetFiles {
 public:
  explicit FolderFiles(std::string root) : m_Root(std::move(root)) {}

  // A name that leads out of the root counts as missing here, while Read and PlaceOf let the
  // ArgumentError through.
  bool Has(const std::string& file) const override {
    try {
      return Files::Exists(Files::Inside(m_Root, file));
    } catch (const ArgumentError&) {
      return false;
    }
  }

  std::string Read(const std::string& file) override { return Files::Read(PlaceOf(file)); }
  std::string PlaceOf(const std::string& file) const override { return Files::Inside(m_Root, file); }

  std::vector<std::string> List(const std::string& folder) const override {
    std::vector<std::string> files;
    // The empty name means the root itself and is tested apart, since Files::Inside refuses it.
    // AddFiles joins paths without that check, so it has to come first.
    if (folder.empty() || Has(folder)) AddFiles(folder, files);
    return files;
  }

 private:
  void AddFiles(const std::string& folder, std::vector<std::string>& files) const {
    for (const std::string& name : Files::List(m_Root + "/" + folder)) {
      if (name.ends_with('/'))
        AddFiles(folder + name, files);
      else
        files.push_back(folder + name);
    }
  }

  std::string m_Root;
};

// Made at the first call, because loaders in other .cpp files may register before this file's own
// constants exist. It is not destroyed at exit.
std::unordered_map<std::type_index, std::vector<AssetEnding>>& Loaders() {
  // Filled while the program starts, in any order.
  static auto* loaders = new std::unordered_map<std::type_index, std::vector<AssetEnding>>;
  return *loaders;
}

Object* LoadText(std::span<const uint8_t> file, const std::string&) {
  std::string text(reinterpret_cast<const char*>(file.data()), file.size());
  // Without this the byte order mark would be the first character of the text.
  if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
  return new TextAsset(std::move(text));
}
const AssetLoader text(typeid(TextAsset), ".txt", LoadText);
const AssetLoader json(typeid(TextAsset), ".json", LoadText);
const AssetLoader csv(typeid(TextAsset), ".csv", LoadText);

}  // namespace

std::unique_ptr<AssetFiles> AssetFiles::OpenArchive(const std::string& path) {
  return std::make_unique<ArchiveFiles>(path);
}

std::unique_ptr<AssetFiles> AssetFiles::OpenFolder(std::string path) {
  return std::make_unique<FolderFiles>(std::move(path));
}

AssetLoader::AssetLoader(const std::type_info& type, std::string ending, Function load, FromDisk open) {
  Loaders()[type].push_back({std::move(ending), load, open});
}

const std::type_info& AssetKindOf(const std::type_info& type) {
  return Loaders().contains(type) ? type : typeid(Object);
}

const std::vector<AssetEnding>& EndingsOf(const std::type_info& kind) {
  // A kind without loaders gets an empty list. References to the lists stay valid when other kinds
  // are added.
  return Loaders()[kind];
}

}  // namespace engine
