/*
 * Keeps track of the components and root objects of the loaded scenes, works through each frame
 * and carries out destruction. What waits in a timeline's Ending list is destroyed by EndPending,
 * Retire then puts it on the Ended list, and FreeEnded lets go of it just before drawing, so that
 * memory outlasts the hooks that may still refer to it. Lists of components by class are built on
 * first request and from then on kept up to date by Added and Finish.
 */
#include "engine/scene/SceneRuntime.h"

#include "engine/core/Static.h"
#include "engine/scene/Battle.h"

namespace engine {

const void* SceneThread::s_Thread = nullptr;

void SceneThread::Report() {
  // Until a thread is chosen s_Thread is null and every Check ends up here; that is no mistake, so
  // it stays silent.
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
  // What waits in Ending has already left its parent's list or Roots, so the walk over Roots below
  // would miss it.
  for (Timeline* timeline : {&Steps, &Frames}) {
    timeline->Routines.Clear();
    for (const auto& object : timeline->Ending)
      if (auto* tree = dynamic_cast<SceneObject*>(object.Get()))
        FinishTree(tree);
      else
        Finish(static_cast<Component*>(object.Get()));
  }
  for (SceneObject* root : std::vector(Roots)) FinishTree(root);
}

// --- Components ---

const std::vector<SceneRuntime::ClassIndex*>& SceneRuntime::IndexesOf(Component* component) {
  // Keyed by the concrete class, so the dynamic casts behind IsOfClass run once for each class and
  // not for each component. The pointers stay good because an unordered_map never moves its
  // elements.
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
    // The new index may also fit classes whose lists are already worked out, so all those lists
    // are dropped and found again on demand.
    m_IndexesOfClass.clear();
    for (const auto& [component, id] : m_Components.Entries())
      if (isOfClass(component)) entry->second.Components.Add(component, id);
  }
  return entry->second.Components;
}

void SceneRuntime::Added(Component* component) {
  SceneThread::Check();
  m_Components.Add(component, component->ObjectId());
  for (ClassIndex* index : IndexesOf(component)) index->Components.Add(component, component->ObjectId());
}

// --- Destruction ---

void SceneRuntime::EndPending(Timeline& timeline) {
  // The hooks may destroy more.
  for (size_t i = 0; i < timeline.Ending.size(); ++i) {
    // A pin of its own, not a reference: a hook that destroys something else may grow Ending and
    // move its elements.
    Pin<Object> object = timeline.Ending[i];
    DestroyNow(object.Get());
  }
  timeline.Ending.clear();
}

void SceneRuntime::FreeEnded(Timeline& timeline) {
  m_Components.Compact();
  for (auto& [type, index] : m_Indexes) index.Components.Compact();
  timeline.CompactLists();
  // Freeing an object may free callbacks, and with them others that have ended.
  std::exchange(timeline.Ended, {});
}

void SceneRuntime::EndTree(SceneObject* root) {
  root->MarkTreeAlive();
  root->RefreshActive();  // runs the disabled hooks; what they move out of the tree lives on
  // Collected only now, so that what the disabled hooks moved out is not among them; pinned,
  // because the hooks that follow may destroy any of them.
  std::vector<Pin<Component>> components;
  Collect(root, components);
  // One of those hooks may have called us, before the turn of the others.
  for (const auto& component : components) component->Refresh();
  // What a hook has moved out lives on, and what it has destroyed ends on its own.
  for (const auto& component : components)
    if (!component->IsDestroyed() && component->Host()->IsBelow(root)) component->RunDestroyHook();
  FinishTree(root);
  StopOrphanedRoutines();
}

void SceneRuntime::StopOrphanedRoutines() {
  Steps.Routines.StopOrphans();
  Frames.Routines.StopOrphans();
}

void SceneRuntime::EndComponent(Component* component) {
  if (component->m_IsOn) component->SwitchOff();
  component->RunDestroyHook();
  Finish(component);
  StopOrphanedRoutines();
}

void SceneRuntime::FinishTree(SceneObject* object) {
  // Walks copies, as finishing may change the lists. Components go before their object, because
  // Finish still asks for their host.
  for (SceneObject* child : std::vector(object->m_Children)) FinishTree(child);
  for (Component* component : std::vector(object->m_Components)) Finish(component);
  Retire(object, *object);
}

void SceneRuntime::Finish(Component* component) {
  // A component can be reached twice, for instance on its own in Ending and again through its
  // object.
  if (component->IsGone()) return;
  if (component->m_IsOn) TimelineOf(component).SwitchedOff(component);
  component->m_IsOn = false;
  m_Components.Remove(component->ObjectId());
  for (ClassIndex* index : IndexesOf(component)) index->Components.Remove(component->ObjectId());
  Retire(component, *component->Host());
}

template <class T>
void SceneRuntime::Retire(T* object, const SceneObject& host) {
  // Nothing runs in a template: its memory goes at once, and with it what it refers to.
  if (!host.m_IsTemplate) TimelineOf(&host).Ended.emplace_back(object);
  object->MarkGone();
}

// --- Frames ---

void SceneRuntime::RunFrame(float realSeconds) {
  SceneThread::Check();
  Clock::BeginFrame(realSeconds);
  auto runStage = [this](FrameLoop::Stage stage) {
    for (const auto& work : Stages[static_cast<int>(stage)].Handlers()) Guarded([&] { work(); });
  };
  // The list is emptied first, so an action that queues another one has it run in the next frame,
  // not in this one.
  for (const auto& action : std::exchange(AtNextFrame, {})) Guarded([&] { action(); });
  runStage(FrameLoop::Stage::Input);
  if (Battle* battle = Battle::Current()) battle->RunDueSteps();
  Frames.Advance();
  // Asked for anew, since the steps or the frame's own work may have ended the battle or begun
  // one.
  if (Battle* battle = Battle::Current()) battle->Show();
  for (LatePass pass : {LatePass::Followers, LatePass::EventBus, LatePass::IntervalJobs})
    Frames.RunLate(pass);
  Frames.Routines.AdvanceEndOfFrame();
  runStage(FrameLoop::Stage::Layout);
  // Hooks run for Frames may destroy things that live by the battle's steps, so the round repeats
  // until none of those wait.
  do {
    EndPending(Steps);
    EndPending(Frames);
    Object::EndPending();
  } while (!Steps.Ending.empty());
  FreeEnded(Steps);
  FreeEnded(Frames);
  runStage(FrameLoop::Stage::Draw);
}

void SceneRuntime::Notify(void (*notice)(Component*)) {
  std::vector<Pin<Component>> components;
  for (const auto& [component, id] : m_Components.Entries()) components.emplace_back(component);
  // Pins keep each component readable while notices run; m_IsOn is looked at just before each
  // call, so one switched off by an earlier notice is passed over.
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
  // Looked up first: an unknown name throws before anything of the old scene is destroyed.
  Callback<> make = FindScene(name).second;
  std::erase_if(Kept, [](const auto& root) { return !root; });
  std::vector<Pin<SceneObject>> old(Roots.begin(), Roots.end());
  for (const auto& root : old)
    if (std::find(Kept.begin(), Kept.end(), root.Get()) == Kept.end()) DestroyNow(root.Get());
  SceneName = name;
  make();
}

}  // namespace engine
