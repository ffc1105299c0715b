/*
 * Finds objects and changes scenes, with the state held by SceneRuntime. Searches by bare name or
 * by tag go through FindActive, while a path is resolved from the roots. LoadScene acts at once;
 * LoadSceneAsync queues the same call for the next frame and returns a handle that shows when it
 * has ended.
 */
#include "engine/scene/World.h"

#include "engine/scene/SceneRuntime.h"

namespace engine {

namespace {

// Depth first: a match below the first root comes before the second root itself. An inactive
// object hides all below it.
template <class Matches>
SceneObject* FindActive(const std::vector<SceneObject*>& objects, const Matches& matches) {
  for (SceneObject* object : objects) {
    if (!object->IsActive()) continue;
    if (matches(object)) return object;
    if (SceneObject* found = FindActive(object->Children(), matches)) return found;
  }
  return nullptr;
}

class SceneLoad : public AsyncOperation {
 public:
  bool IsDone() const override { return m_IsDone; }
  void Finish() { m_IsDone = true; }

 private:
  bool m_IsDone = false;
};

}  // namespace

const std::vector<SceneObject*>& World::Roots() {
  return SceneRuntime::Get().Roots;
}

SceneObject* World::FindObject(std::string_view name) {
  size_t slash = name.find('/');
  if (slash == std::string_view::npos)
    return FindActive(Roots(), [&](SceneObject* object) { return object->Name() == name; });
  // "Lobby/Shop/Buy" looks for "Shop/Buy" under each root named "Lobby" until one gives an active
  // object.
  for (SceneObject* root : Roots()) {
    if (root->Name() != name.substr(0, slash)) continue;
    SceneObject* found = root->Find(name.substr(slash + 1));
    if (found && found->IsActive()) return found;
  }
  return nullptr;
}

SceneObject* World::FindTagged(std::string_view tag) {
  return FindActive(Roots(), [&](SceneObject* object) { return object->Tag() == tag; });
}

ComponentList& World::OfClass(std::type_index type, IsOfClass isOfClass) {
  return SceneRuntime::Get().OfClass(type, isOfClass);
}

void World::KeepAcrossScenes(SceneObject* object) {
  while (object->Parent()) object = object->Parent();
  SceneRuntime::Get().Kept.emplace_back(object);
}

void World::DeclareScene(std::string name, Callback<> make) {
  SceneRuntime::Get().Scenes.emplace_back(std::move(name), std::move(make));
}

void World::LoadScene(const std::string& name) {
  SceneRuntime::Get().LoadScene(name);
}

void World::LoadScene(int number) {
  const auto& scenes = SceneRuntime::Get().Scenes;
  // With three scenes, 0 to 2 pass; -1 and 3 throw before the vector is read.
  if (number < 0 || number >= static_cast<int>(scenes.size()))
    throw EngineException("there is no scene number " + std::to_string(number));
  LoadScene(std::string(scenes[number].first));
}

Pin<AsyncOperation> World::LoadSceneAsync(const std::string& name) {
  SceneRuntime::Get().FindScene(name);  // an unknown one throws here, as in LoadScene
  auto load = Make<SceneLoad>();
  // Finish comes after Guarded, so IsDone means that the attempt is over, not that it succeeded.
  SceneRuntime::Get().AtNextFrame.push_back({Nobody, [load, name] {
                                               Guarded([&] { LoadScene(name); });
                                               load->Finish();
                                             }});
  return load;
}

const std::string& World::SceneName() {
  return SceneRuntime::Get().SceneName;
}

}  // namespace engine
