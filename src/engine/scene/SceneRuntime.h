#pragma once

#include <typeindex>
#include <unordered_map>

#include "engine/core/Event.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SceneThread.h"
#include "engine/scene/Timeline.h"
#include "engine/scene/World.h"

namespace engine {

// What the loaded scenes consist of and the frame loop works through. Only the files of this folder use it.
class SceneRuntime {
 public:
  SceneRuntime();
  ~SceneRuntime();
  static SceneRuntime& Get();

  // --- Components ---
  // What lives by the frames, and what lives by the steps of the battle.
  Timeline Frames{Clock::OfFrames()}, Steps{m_BattleClock};
  Timeline& TimelineOf(const SceneObject* object) { return object->IsInBattle() ? Steps : Frames; }
  Timeline& TimelineOf(const Component* component) { return TimelineOf(component->Host()); }

  void Added(Component* component);
  using IsOfClass = bool (*)(Component*);
  ComponentList& OfClass(std::type_index type, IsOfClass isOfClass);

  // --- Destruction ---
  void EndTree(SceneObject* root);
  void EndComponent(Component* component);
  // Runs the hooks of those for which Destroy was called.
  void EndPending(Timeline& timeline);
  // Not while a handler of theirs may be running.
  void FreeEnded(Timeline& timeline);
  void StopOrphanedRoutines();

  // --- Frames ---
  void RunFrame(float realSeconds);
  void Notify(void (*notice)(Component*));

  using Scene = std::pair<std::string, Callback<>>;
  const Scene& FindScene(const std::string& name) const;
  void LoadScene(const std::string& name);

  std::vector<SceneObject*> Roots;
  int HierarchyVersion = 0;
  Event<> Stages[3];
  Event<> BattleStepped;
  std::vector<Scene> Scenes;
  std::string SceneName;
  std::vector<Ref<SceneObject>> Kept;
  std::vector<Callback<>> AtNextFrame;

 private:
  struct ClassIndex {
    SceneRuntime::IsOfClass IsOfClass;
    ComponentList Components;
  };

  const std::vector<ClassIndex*>& IndexesOf(Component* component);
  void Finish(Component* component);
  void FinishTree(SceneObject* object);
  template <class T>
  void Retire(T* object, const SceneObject& host);

  GameClock m_BattleClock;
  ComponentList m_Components;  // all
  std::unordered_map<std::type_index, ClassIndex> m_Indexes;
  // The indexes that a concrete class belongs to; found out anew after each new index.
  std::unordered_map<std::type_index, std::vector<ClassIndex*>> m_IndexesOfClass;

};

}  // namespace engine
