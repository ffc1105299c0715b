/*
 * Keeps one Dispatcher alive across scenes and feeds it actions through a queue that OnUpdate
 * empties on the main thread. Delays and routines are wrapped in queued actions too, so they are
 * started there and not on the calling thread. Initialize has to come before Instance, which
 * otherwise logs an error and throws.
 */
#include "foundation/older/Dispatcher.h"

#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/device/WorkerPool.h"
#include "engine/scene/World.h"
#include "foundation/GameUtils.h"

namespace game {

using engine::Callback;
using engine::Routine;
using engine::SceneObject;

namespace {
engine::Static<engine::Ref<Dispatcher>> instance;
}

void Dispatcher::Initialize() {
  if (*instance) return;
  SceneObject* present = engine::World::FindObject("Dispatcher");
  *instance = (present ? present : SceneObject::Create("Dispatcher"))->GetOrAdd<Dispatcher>();
  engine::World::KeepAcrossScenes((*instance)->Host());
}

Dispatcher* Dispatcher::Instance() {
  if (*instance) return *instance;
  const char* problem = "You need to call Initialize on the Main thread before using the Dispatcher";
  engine::Console::Error(problem);
  throw engine::InvalidOperation(problem);
}

void Dispatcher::ToMainThreadAfterDelay(int seconds, Callback<> action) {
  // The delay begins when the queued action runs, so actions waiting ahead of it add a frame each.
  ToMainThread(
      {this, [this, seconds, action] { GameUtils::DelayCall(this, static_cast<float>(seconds), action); }});
}

void Dispatcher::LaunchStepRoutine(Routine routine) {
  ToMainThread({this, [this, routine] { StartRoutine(routine); }});
}

void Dispatcher::ToBackgroundThread(Callback<> action) {
  engine::WorkerPool::Run(std::move(action));
}

void Dispatcher::OnUpdate() {
  // An empty queue yields an empty callback, which ends the frame's work.
  if (Callback<> action = m_Queue.TryTake()) action();
}

}  // namespace game
