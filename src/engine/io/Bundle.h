#pragma once

#include <map>
#include <memory>
#include <typeindex>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

class AssetFiles;
struct AssetEnding;

// One file of assets: a zip archive, or a folder while content is being made.
// An asset is made when it is first asked for, and stays the same one until it is unloaded. Keep it in a Ref.
class Bundle final : public Object {
 public:
  // None when the file is missing or damaged; the console says why.
  static Bundle* Load(const std::string& path);

  // By its path in the bundle, with or without the file ending. None when there is none of that type.
  template <class T>
  T* Find(const std::string& path) {
    return dynamic_cast<T*>(Find(path, typeid(T)));
  }
  Object* Find(const std::string& path, const std::type_info& type);

  // All of a type in a folder and below it, by name.
  template <class T>
  std::vector<T*> FindAll(const std::string& folder) {
    std::vector<T*> assets;
    for (Object* asset : FindAll(folder, typeid(T)))
      if (T* typed = dynamic_cast<T*>(asset)) assets.push_back(typed);
    return assets;
  }
  std::vector<Object*> FindAll(const std::string& folder, const std::type_info& type);

  // Destroys the assets to which no Ref leads. Answers how many.
  int UnloadUnused();

 private:
  friend class Resources;
  explicit Bundle(std::unique_ptr<AssetFiles> files);
  ~Bundle() override;
  Object* Get(const std::string& path, const AssetEnding& ending, const std::type_info& kind);
  // Its assets end with it.
  void End(When when) override;

  std::unique_ptr<AssetFiles> m_Files;
  struct Asset {
    Pin<Object> Made;  // none while it is being made
    int OwnReferences = 0;
  };
  std::map<std::pair<std::string, std::type_index>, Asset> m_Assets;
};

}  // namespace engine
