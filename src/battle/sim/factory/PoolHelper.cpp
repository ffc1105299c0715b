#include "battle/sim/factory/PoolHelper.h"

#include "battle/actions/UnitAction.h"
#include "engine/pool/ObjectPool.h"
#include "engine/scene/Battle.h"
#include "foundation/FsmDefaultValueManager.h"

namespace game {

namespace {

constexpr int KeptIdle = 20;

// It ends with its battle, as used copies remember.
engine::ObjectPool* PoolOfBattle() {
  engine::Battle* battle = engine::Battle::Current();
  if (!battle) return nullptr;
  if (auto* pool = engine::ObjectPool::Find("Battle"); pool && pool->Host()->IsBelow(battle->Host()))
    return pool;
  auto* pool = engine::ObjectPool::Create("Battle", battle->Host());
  pool->WritesLog = false;
  return pool;
}

void ResetMachine(engine::fsm::Machine& machine) {
  for (const auto& state : machine.Program.States)
    for (const auto& action : state->Actions())
      if (auto* own = dynamic_cast<AbstractUnitAction*>(action.Get())) own->OnReturnToPool();
  machine.RestartOnEnable = true;
  machine.SetEnabled(true);
}

}  // namespace

engine::SceneObject* PoolHelper::Spawn(const engine::SceneObject* original, engine::SceneObject* parent) {
  engine::ObjectPool* pool = PoolOfBattle();
  if (!pool) return engine::Instantiate(original, parent);
  if (!pool->HasTemplate(original)) pool->AddTemplate(original, 0, KeptIdle);
  engine::SceneObject* copy = pool->Spawn(original, parent);
  if (copy->Find<engine::fsm::Machine>()) copy->GetOrAdd<FsmDefaultValueManager>();
  return copy;
}

void PoolHelper::Despawn(engine::SceneObject* copy) {
  if (!copy) return;
  engine::ObjectPool* pool = PoolOfBattle();
  if (!pool || !pool->IsSpawned(copy)) return Destroy(copy);
  pool->Return(copy);
  if (auto* machine = copy->Find<engine::fsm::Machine>()) ResetMachine(*machine);
}

void PoolHelper::Preload(const engine::SceneObject* original, int count) {
  if (engine::ObjectPool* pool = PoolOfBattle()) pool->AddTemplate(original, count, KeptIdle);
}

std::vector<engine::SceneObject*> PoolHelper::AllSpawned() {
  engine::ObjectPool* pool = PoolOfBattle();
  return pool ? pool->Spawned() : std::vector<engine::SceneObject*>();
}

}  // namespace game
