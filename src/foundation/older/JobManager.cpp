/*
 * Finds the manager in the world or creates it to outlive scene changes, initializing the
 * Dispatcher along with it.
 */
#include "foundation/older/JobManager.h"

#include "engine/scene/World.h"
#include "foundation/older/Dispatcher.h"

namespace game {

JobManager* JobManager::Instance() {
  if (auto* present = engine::World::Find<JobManager>()) return present;
  auto* manager = engine::SceneObject::Create("JobManager")->Add<JobManager>();
  engine::World::KeepAcrossScenes(manager->Host());
  Dispatcher::Initialize();
  return manager;
}

}  // namespace game
