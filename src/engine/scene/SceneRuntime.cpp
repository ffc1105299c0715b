#include "engine/scene/SceneRuntime.h"

#include "engine/core/Clock.h"
#include "engine/core/Static.h"

namespace engine {

const void* SceneThread::s_Thread = nullptr;

void SceneThread::Report() {
  if (s_Thread) Console::Error("a scene call from a foreign thread");
}

namespace {

Static<SceneRuntime> runtime;

void Collect(SceneObject* object, std::vector<Pin<Component>>& components) {
  for (Component* component : object->Components()) components.emplace_back(component);
  for (SceneObject* child : object->Children()) Collect(child, components);
}

}  // namespace

SceneRuntime& SceneRuntime::Get() {
  return *runtime;
}

SceneRuntime::SceneRuntime() {
  SceneThread::Choose();
}

// The end of the program, or of a test: memory is freed, no hook runs.
SceneRuntime::~SceneRuntime() {
  Routines = {};
  m_Repetitions.clear();
  for (const auto& object : m_Ending)
    if (auto* tree = dynamic_cast<SceneObject*>(object.Get()))
      FinishTree(tree);
    else
      Finish(static_cast<Component*>(object.Get()));
  for (SceneObject* root : std::vector(Roots)) FinishTree(root);
  Object::EndPending();
}

// --- Components ---

const std::vector<SceneRuntime::ClassIndex*>& SceneRuntime::IndexesOf(Component* component) {
  auto [entry, isNew] = m_IndexesOfClass.try_emplace(typeid(*component));
  if (isNew)
    for (auto& [type, index] : m_Indexes)
      if (index.IsOfClass(component)) entry->second.push_back(&index);
  return entry->second;
}

ComponentList& SceneRuntime::OfClass(std::type_index type, IsOfClass isOfClass) {
  SceneThread::Check();
  auto [entry, isNew] = m_Indexes.try_emplace(type, ClassIndex{isOfClass, {}});
  if (isNew) {
    m_IndexesOfClass.clear();
    for (const auto& [component, id] : m_Components.Entries())
      if (isOfClass(component)) entry->second.Components.Add(component);
  }
  return entry->second.Components;
}

void SceneRuntime::Added(Component* component) {
  SceneThread::Check();
  m_Components.Add(component);
  for (ClassIndex* index : IndexesOf(component)) index->Components.Add(component);
}

void SceneRuntime::ChangeFrameHooks(Component* component, void (ComponentList::*change)(Component*)) {
  if (component->m_Hooks & Component::FixedStepHook) (m_FixedStep.*change)(component);
  if (component->m_Hooks & Component::UpdateHook) (m_Update.*change)(component);
  if (component->m_Hooks & Component::LateUpdateHook)
    (m_Late[static_cast<int>(component->LateUpdatePass())].*change)(component);
}

void SceneRuntime::SwitchedOn(Component* component) {
  if (component->m_IsStarted)
    ChangeFrameHooks(component, &ComponentList::Add);
  else if (component->m_Hooks)
    m_Starting.Add(component);
}

void SceneRuntime::SwitchedOff(Component* component) {
  if (component->m_IsStarted)
    ChangeFrameHooks(component, &ComponentList::Remove);
  else if (component->m_Hooks)
    m_Starting.Remove(component);
  for (Repetition& repetition : m_Repetitions)
    if (repetition.Owner.Get() == component) repetition.Owner = nullptr;
}

// --- Destruction ---

void SceneRuntime::EndLater(Object* object) {
  m_Ending.emplace_back(object);
}

void SceneRuntime::EndPending() {
  // The hooks may destroy more.
  for (size_t i = 0; i < m_Ending.size(); ++i) {
    Pin<Object> object = m_Ending[i];
    DestroyNow(object.Get());
  }
  m_Ending.clear();
  Object::EndPending();
  m_Components.Compact();
  for (auto& [type, index] : m_Indexes) index.Components.Compact();
  // Freeing an object may free callbacks, and with them others that have ended.
  auto ended = std::move(m_Ended);
  m_Ended.clear();
}

void SceneRuntime::EndTree(SceneObject* root) {
  root->MarkTreeAlive();
  root->RefreshActive();  // runs the disabled hooks; what they move out of the tree lives on
  std::vector<Pin<Component>> components;
  Collect(root, components);
  // One of those hooks may have called us, before the turn of the others.
  for (const auto& component : components) component->Refresh();
  // What a hook has moved out lives on, and what it has destroyed ends on its own.
  for (const auto& component : components)
    if (!component->IsDestroyed() && component->Host()->IsBelow(root)) component->RunDestroyHook();
  FinishTree(root);
  Routines.StopOrphans();
}

void SceneRuntime::EndComponent(Component* component) {
  if (component->m_IsOn) component->SwitchOff();
  component->RunDestroyHook();
  Finish(component);
  Routines.StopOrphans();
}

void SceneRuntime::FinishTree(SceneObject* object) {
  for (SceneObject* child : std::vector(object->m_Children)) FinishTree(child);
  for (Component* component : std::vector(object->m_Components)) Finish(component);
  Retire(object, *object);
}

void SceneRuntime::Finish(Component* component) {
  if (component->IsGone()) return;
  if (component->m_IsOn) SwitchedOff(component);
  component->m_IsOn = false;
  m_Components.Remove(component);
  for (ClassIndex* index : IndexesOf(component)) index->Components.Remove(component);
  Retire(component, *component->Host());
}

template <class T>
void SceneRuntime::Retire(T* object, const SceneObject& host) {
  // Nothing runs in a template: its memory goes at once, and with it what it refers to.
  if (!host.m_IsTemplate) m_Ended.emplace_back(object);
  object->MarkGone();
}

// --- Frames ---

void SceneRuntime::RunFrame(float realSeconds) {
  SceneThread::Check();
  Clock::BeginFrame(realSeconds);
  auto runStage = [this](FrameLoop::Stage stage) {
    for (const auto& work : Stages[static_cast<int>(stage)].Handlers()) Guarded([&] { work(); });
  };
  for (const auto& action : std::exchange(AtNextFrame, {})) Guarded([&] { action(); });
  runStage(FrameLoop::Stage::Input);
  StartNewComponents();
  RunFixedSteps();
  m_Update.Run([](Component* component) { component->OnUpdate(); });
  RunRepetitions();
  Routines.AdvanceFrame();
  runStage(FrameLoop::Stage::Skeletons);
  for (ComponentList& pass : m_Late) pass.Run([](Component* component) { component->OnLateUpdate(); });
  Routines.AdvanceEndOfFrame();
  runStage(FrameLoop::Stage::Layout);
  EndPending();
  runStage(FrameLoop::Stage::Draw);
}

void SceneRuntime::StartNewComponents() {
  m_Starting.Run([this](Component* component) {
    m_Starting.Remove(component);
    component->m_IsStarted = true;
    ChangeFrameHooks(component, &ComponentList::Add);
    if (component->m_Hooks & Component::StartHook) component->OnStart();
  });
}

void SceneRuntime::RunFixedSteps() {
  m_FixedTime += Clock::FrameTime();
  while (m_FixedTime >= Clock::FixedStep) {
    m_FixedTime -= Clock::FixedStep;
    m_FixedStep.Run([](Component* component) { component->OnFixedStep(); });
  }
}

void SceneRuntime::Repeat(Component* owner, Callback<> method, float firstDelay, float interval) {
  m_Repetitions.push_back({owner, std::move(method), Clock::ExactGameTime() + firstDelay, interval});
}

void SceneRuntime::CancelRepeat(Component* owner, const Callback<>& method) {
  for (Repetition& repetition : m_Repetitions)
    if (repetition.Owner.Get() == owner && repetition.Method == method) repetition.Owner = nullptr;
}

void SceneRuntime::RunRepetitions() {
  double now = Clock::ExactGameTime();
  // The methods may cancel repetitions, and start others, which wait for the next frame.
  for (size_t i = 0, count = m_Repetitions.size(); i < count; ++i) {
    while (m_Repetitions[i].Owner && m_Repetitions[i].Next <= now) {
      Repetition& repetition = m_Repetitions[i];
      Callback<> method = repetition.Owner->IsOn() ? repetition.Method : nullptr;
      repetition.Next += repetition.Interval;
      if (!method || repetition.Interval <= 0) repetition.Owner = nullptr;
      if (method) Guarded(method);
    }
  }
  std::erase_if(m_Repetitions, [](const Repetition& repetition) { return !repetition.Owner; });
}

void SceneRuntime::Notify(void (*notice)(Component*)) {
  std::vector<Pin<Component>> components;
  for (const auto& [component, id] : m_Components.Entries()) components.emplace_back(component);
  for (const auto& component : components)
    if (component->m_IsOn) Guarded([&] { notice(component.Get()); }, component.Get());
}

// --- Scenes ---

const SceneRuntime::Scene& SceneRuntime::FindScene(const std::string& name) const {
  for (const Scene& scene : Scenes)
    if (scene.first == name) return scene;
  throw EngineException("there is no scene '" + name + "'");
}

void SceneRuntime::LoadScene(const std::string& name) {
  Callback<> make = FindScene(name).second;
  std::erase_if(Kept, [](const auto& root) { return !root; });
  std::vector<Pin<SceneObject>> old(Roots.begin(), Roots.end());
  for (const auto& root : old)
    if (std::find(Kept.begin(), Kept.end(), root.Get()) == Kept.end()) DestroyNow(root.Get());
  SceneName = name;
  make();
}

}  // namespace engine
