#pragma once

#include <string>
#include <typeindex>
#include <vector>

#include "engine/scene/ComponentList.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// The loaded scenes: finding things in them, and loading others.
class World {
 public:
  // The first component of a class (or one derived from it) on an active object, in order of creation.
  template <class T>
  static T* Find() {
    for (const auto& [component, id] : OfClass<T>().Entries())
      if (IsPresent(component)) return dynamic_cast<T*>(component);
    return nullptr;
  }
  template <class T>
  static std::vector<T*> FindAll() {
    std::vector<T*> found;
    for (const auto& [component, id] : OfClass<T>().Entries())
      if (IsPresent(component)) found.push_back(dynamic_cast<T*>(component));
    return found;
  }
  // The first active object; none when there is none. A name may be a path "a/b/c" from a root.
  static SceneObject* FindObject(std::string_view name);
  static SceneObject* FindTagged(std::string_view tag);

  static const std::vector<SceneObject*>& Roots();
  // The root above the object, with all below it, stays when another scene is loaded.
  static void KeepAcrossScenes(SceneObject* object);

  // Destroys the objects of the present scene and runs the maker of the other, by name or number (0 is the
  // first).
  static void LoadScene(const std::string& name);
  static void LoadScene(int number);
  // Loads it at the start of the next frame.
  static Pin<AsyncOperation> LoadSceneAsync(const std::string& name);
  static const std::string& SceneName();
  // Scenes are numbered in the order in which they are declared.
  static void DeclareScene(std::string name, Callback<> make);

 private:
  static bool IsPresent(Component* component) {
    return component->Host()->IsActive() && !component->IsDestroyed();
  }
  using IsOfClass = bool (*)(Component*);
  template <class T>
  static ComponentList& OfClass() {
    return OfClass(typeid(T), [](Component* component) { return dynamic_cast<T*>(component) != nullptr; });
  }
  static ComponentList& OfClass(std::type_index type, IsOfClass isOfClass);
};

}  // namespace engine
