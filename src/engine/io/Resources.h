#pragma once

#include "engine/io/Bundle.h"

namespace engine {

// The assets that were delivered with the program, in the folders "resources" and "drawn" of its package, and
// those of all loaded bundles. A path has no file ending: "UI/Dialog/TipDialog".
class Resources {
 public:
  template <class T>
  static T* Find(const std::string& path) {
    return dynamic_cast<T*>(Find(path, typeid(T)));
  }
  static Object* Find(const std::string& path, const std::type_info& type);

  // All of a type in a folder and below it.
  template <class T>
  static std::vector<T*> FindAll(const std::string& folder) {
    std::vector<T*> assets;
    for (Object* asset : FindAll(folder, typeid(T)))
      if (T* typed = dynamic_cast<T*>(asset)) assets.push_back(typed);
    return assets;
  }
  static std::vector<Object*> FindAll(const std::string& folder, const std::type_info& type);

  // Destroys the assets to which no Ref leads.
  static void UnloadUnused();

 private:
  friend class Bundle;
  struct Places;
  static std::vector<Pin<Bundle>>& Bundles();
};

}  // namespace engine
