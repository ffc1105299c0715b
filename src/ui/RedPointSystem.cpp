#include "ui/RedPointSystem.h"

#include <map>

#include "engine/core/Class.h"
#include "engine/core/Console.h"
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/ui/Widget.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"

namespace game {

namespace {

using Condition = engine::Callback<bool(int64_t)>;

std::multimap<RedPointFunctionBranch, Condition>& AllConditions() {
  static std::multimap<RedPointFunctionBranch, Condition> conditions;
  return conditions;
}

engine::Static<engine::Event<RedPointFunctionBranch, int64_t>> onBranchChanged;

}  // namespace

RedPointCondition::RedPointCondition(RedPointFunctionBranch branch, bool (*holds)()) {
  AllConditions().emplace(branch, Condition(engine::Nobody, [holds](int64_t) { return holds(); }));
}

RedPointCondition::RedPointCondition(RedPointFunctionBranch branch, bool (*holds)(int64_t)) {
  AllConditions().emplace(branch, holds);
}

void RedPointSystem::SetIsShow(RedPointFunctionBranch branch, int64_t instanceId) {
  (*onBranchChanged)(branch, instanceId);
}

bool RedPointSystem::Holds(RedPointFunctionBranch branch, int64_t instanceId) {
  if (!DataManager::NativePlayerData()) return false;
  auto [first, last] = AllConditions().equal_range(branch);
  return std::any_of(first, last, [instanceId](const auto& condition) {
    bool holds = false;
    engine::Guarded([&] { holds = condition.second(instanceId); });
    return holds;
  });
}

// --- What is seen ---

void RedPointNode::OnEnable() {
  *onBranchChanged += engine::Bind<&RedPointNode::OnBranchChanged>(this);
  if (PlayerData* player = DataManager::NativePlayerData())
    player->OnPlayerDataChangedAny += engine::Bind<&RedPointNode::OnModelChanged>(this);
  Update();
}

void RedPointNode::OnDisable() {
  *onBranchChanged -= engine::Bind<&RedPointNode::OnBranchChanged>(this);
  if (PlayerData* player = DataManager::NativePlayerData())
    player->OnPlayerDataChangedAny -= engine::Bind<&RedPointNode::OnModelChanged>(this);
}

void RedPointNode::OnLateUpdate() {
  if (m_IsStale) Update();
}

void RedPointNode::SetInstanceId(int64_t instanceId) {
  m_InstanceId = instanceId;
  Update();
}

void RedPointNode::OnBranchChanged(RedPointFunctionBranch branch, int64_t instanceId) {
  bool isMeant = instanceId == 0 || instanceId == m_InstanceId;
  if (isMeant && std::ranges::count(Branches, branch) > 0) m_IsStale = true;
}

void RedPointNode::Update() {
  m_IsStale = false;
  m_IsShow = std::ranges::any_of(Branches, [this](RedPointFunctionBranch branch) {
    return RedPointSystem::Holds(branch, m_InstanceId);
  });
  Get<engine::ui::Widget>()->SetAlpha(m_IsShow);
}

REGISTER(RedPointNode)

}  // namespace game
