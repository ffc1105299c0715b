/*
 * Finds the assets of one archive or folder, makes them on demand and remembers them by path with
 * ending and by kind. Find and FindAll both lead to Get, the one place where an asset is made. An
 * entry without an asset marks one that is just being made, which is how Get notices a circle. The
 * reference count noted after loading later tells UnloadUnused whether somebody else holds the
 * asset.
 */
#include "engine/io/Bundle.h"

#include "engine/core/Console.h"
#include "engine/io/AssetFiles.h"
#include "engine/io/Files.h"
#include "engine/io/Resources.h"

namespace engine {

Bundle::Bundle(std::unique_ptr<AssetFiles> files) : m_Files(std::move(files)) {}

// Stands here because the header knows AssetFiles by name only, and the unique_ptr needs the whole
// type to delete it.
Bundle::~Bundle() = default;

Bundle* Bundle::Load(const std::string& path) {
  try {
    // A path with "/." behind it exists for a folder but not for a plain file, which is then
    // opened as an archive.
    auto* bundle =
        new Bundle(Files::Exists(path + "/.") ? AssetFiles::OpenFolder(path) : AssetFiles::OpenArchive(path));
    bundle->SetName(path.substr(path.rfind('/') + 1));
    Resources::Bundles().push_back(bundle);
    return bundle;
  } catch (const InputOutputError& error) {
    Console::Mistake(error.Message());
    return nullptr;
  }
}

Object* Bundle::Find(const std::string& path, const std::type_info& type) {
  const std::type_info& kind = AssetKindOf(type);
  // For "ui/logo" and ".png" this tries "ui/logo.png"; for "ui/logo.png" it takes the ending off
  // first. Both lead to the same entry, so the asset is made once.
  for (const AssetEnding& ending : EndingsOf(kind)) {
    // Battles ask for the same few all the time: the disk is asked only once.
    if (auto known = m_Assets.find({path + ending.Text, kind});
        known != m_Assets.end() && known->second.Made && !known->second.Made->IsDestroyed())
      return known->second.Made.Get();
    if (m_Files->Has(path + ending.Text)) return Get(path, ending, kind);
    if (path.ends_with(ending.Text) && m_Files->Has(path))
      return Get(path.substr(0, path.size() - ending.Text.size()), ending, kind);
  }
  return nullptr;
}

std::vector<Object*> Bundle::FindAll(const std::string& folder, const std::type_info& type) {
  const std::type_info& kind = AssetKindOf(type);
  std::vector<Object*> assets;
  for (const std::string& file :
       m_Files->List(folder.empty() || folder.ends_with('/') ? folder : folder + "/"))
    for (const AssetEnding& ending : EndingsOf(kind))
      if (file.ends_with(ending.Text))
        if (Object* asset = Get(file.substr(0, file.size() - ending.Text.size()), ending, kind))
          assets.push_back(asset);
  return assets;
}

Object* Bundle::Get(const std::string& path, const AssetEnding& ending, const std::type_info& kind) {
  // The entry goes in before the loading starts. If the loader asks for the same asset again, it
  // finds the entry empty and not new, and gets none instead of an endless recursion.
  auto [known, isNew] = m_Assets.try_emplace({path + ending.Text, kind});
  Pin<Object>& asset = known->second.Made;
  if (asset && !asset->IsDestroyed()) return asset.Get();
  if (!asset && !isNew) {
    Console::Mistake("the asset " + path + " needs itself");
    return nullptr;
  }
  // A destroyed asset is made anew, and its entry must look unfinished meanwhile.
  asset = nullptr;
  try {
    // Empty for an archive or a kind without an Open function; then the whole file is read into
    // memory.
    const std::string place = ending.Open ? m_Files->PlaceOf(path + ending.Text) : "";
    if (place.empty()) {
      std::string file = m_Files->Read(path + ending.Text);
      asset = ending.Load({reinterpret_cast<const uint8_t*>(file.data()), file.size()}, path);
    } else {
      asset = ending.Open(place, path);
    }
  } catch (const std::exception& error) {
    Console::Mistake("can't load " + path + ending.Text + ": " + error.what());
  }
  if (!asset) {
    // An entry left empty would make the next request look like a circle; so that one tries again.
    m_Assets.erase(known);
    return nullptr;
  }
  if (asset->Name().empty() || asset->Name() == path) asset->SetName(path.substr(path.rfind('/') + 1));
  // Nobody else knows it yet: these lead from one part of a template to another.
  known->second.OwnReferences = asset->ReferenceCount();
  return asset.Get();
}

int Bundle::UnloadUnused() {
  return static_cast<int>(std::erase_if(m_Assets, [](const auto& entry) {
    const auto& [asset, ownReferences] = entry.second;
    // Erasing it would break the iterator that Get still holds.
    if (!asset) return false;  // it is being made
    if (!asset->IsDestroyed() && asset->ReferenceCount() > ownReferences) return false;
    DestroyNow(asset.Get());
    return true;
  }));
}

void Bundle::End(When) {
  MarkEnding();
  // Unlike UnloadUnused, this does not ask whether Refs still lead to the assets.
  for (const auto& [file, asset] : m_Assets) DestroyNow(asset.Made.Get());
  m_Assets.clear();
  MarkGone();
}

}  // namespace engine
