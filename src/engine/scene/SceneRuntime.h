#pragma once

#include <typeindex>
#include <unordered_map>

#include "engine/core/Event.h"
#include "engine/scene/ComponentList.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/RoutineScheduler.h"
#include "engine/scene/SceneThread.h"
#include "engine/scene/World.h"

namespace engine {

// What the loaded scenes consist of and the frame loop works through. Only the files of this folder use it.
class SceneRuntime {
 public:
  SceneRuntime();
  ~SceneRuntime();
  static SceneRuntime& Get();

  // --- Components ---
  void Added(Component* component);
  void SwitchedOn(Component* component);
  void SwitchedOff(Component* component);
  using IsOfClass = bool (*)(Component*);
  ComponentList& OfClass(std::type_index type, IsOfClass isOfClass);

  // --- Destruction ---
  void EndLater(Object* object);
  void EndTree(SceneObject* root);
  void EndComponent(Component* component);

  // --- Frames ---
  void RunFrame(float realSeconds);
  void Notify(void (*notice)(Component*));
  void Repeat(Component* owner, Callback<> method, float firstDelay, float interval);
  void CancelRepeat(Component* owner, const Callback<>& method);

  using Scene = std::pair<std::string, Callback<>>;
  const Scene& FindScene(const std::string& name) const;
  void LoadScene(const std::string& name);

  std::vector<SceneObject*> Roots;
  int HierarchyVersion = 0;
  RoutineScheduler Routines;
  Event<> Stages[4];
  std::vector<Scene> Scenes;
  std::string SceneName;
  std::vector<Ref<SceneObject>> Kept;
  std::vector<Callback<>> AtNextFrame;

 private:
  struct ClassIndex {
    SceneRuntime::IsOfClass IsOfClass;
    ComponentList Components;
  };
  struct Repetition {
    Pin<Component> Owner;  // none once it has been cancelled
    Callback<> Method;
    double Next;
    float Interval;
  };

  const std::vector<ClassIndex*>& IndexesOf(Component* component);
  void ChangeFrameHooks(Component* component, void (ComponentList::*change)(Component*));
  void StartNewComponents();
  void RunFixedSteps();
  void RunRepetitions();
  void EndPending();
  void Finish(Component* component);
  void FinishTree(SceneObject* object);
  template <class T>
  void Retire(T* object, const SceneObject& host);

  ComponentList m_Starting, m_FixedStep, m_Update, m_Late[4];
  double m_FixedTime = 0;
  std::vector<Repetition> m_Repetitions;

  ComponentList m_Components;  // all
  std::unordered_map<std::type_index, ClassIndex> m_Indexes;
  // The indexes that a concrete class belongs to; found out anew after each new index.
  std::unordered_map<std::type_index, std::vector<ClassIndex*>> m_IndexesOfClass;

  // Destroy was called for these; their hooks run at the end of the frame.
  std::vector<Pin<Object>> m_Ending;
  // Their hooks have run, but a handler of theirs may still be running: the memory goes with the frame.
  std::vector<Pin<Object>> m_Ended;
};

}  // namespace engine
