#include "engine/io/Resources.h"

#include <malloc.h>

#include "engine/core/Static.h"
#include "engine/io/AssetFiles.h"
#include "engine/io/Files.h"

namespace engine {

// The packaged assets stand first, then the bundles as they were loaded.
struct Resources::Places {
  Places() {
    // The second one has what the build has made of drawings.
    for (const char* folder : {"/resources", "/drawn"})
      Bundles.push_back(new Bundle(AssetFiles::OpenFolder(Files::PackageFolder() + folder)));
  }
  ~Places() {
    for (const auto& bundle : Bundles) DestroyNow(bundle.Get());
  }
  std::vector<Pin<Bundle>> Bundles;
};

std::vector<Pin<Bundle>>& Resources::Bundles() {
  static Static<Places> places;
  std::erase_if(places->Bundles, [](const Pin<Bundle>& bundle) { return bundle->IsDestroyed(); });
  return places->Bundles;
}

Object* Resources::Find(const std::string& path, const std::type_info& type) {
  // An asset may need others, and load their bundle.
  std::vector<Pin<Bundle>> places = Bundles();
  // A bundle that was loaded again goes before its predecessor.
  std::reverse(places.begin() + 1, places.end());
  for (const auto& bundle : places)
    if (Object* asset = bundle->Find(path, type)) return asset;
  return nullptr;
}

std::vector<Object*> Resources::FindAll(const std::string& folder, const std::type_info& type) {
  std::vector<Object*> assets;
  for (const auto& bundle : std::vector(Bundles())) {
    std::vector<Object*> found = bundle->FindAll(folder, type);
    assets.insert(assets.end(), found.begin(), found.end());
  }
  return assets;
}

void Resources::UnloadUnused() {
  // An asset that goes may have been the last to use another one.
  int unloaded;
  do {
    unloaded = 0;
    for (const auto& bundle : Bundles()) unloaded += bundle->UnloadUnused();
  } while (unloaded > 0);
#ifdef __GLIBC__
  // The heap would keep what is free now, some 150 MB after a battle.
  malloc_trim(0);
#endif
}

}  // namespace engine
