/*
 * Collects conditions per branch and answers whether one of them holds, which decides if a red
 * point is visible. Conditions come in through RedPointCondition objects, and RedPointNode asks
 * for them in Refresh.
 */
#include "ui/RedPointSystem.h"

#include <map>

#include "engine/core/Class.h"
#include "engine/core/Console.h"
#include "engine/ui/Widget.h"
#include "model/DataManager.h"
#include "ui/FeatureDoor.h"

namespace game {

namespace {

using Condition = engine::Callback<bool(int64_t)>;

// A static inside a function exists from its first use, so RedPointCondition objects in other
// source files can register during static initialisation, whatever their order.
std::multimap<RedPointFunctionBranch, Condition>& AllConditions() {
  static std::multimap<RedPointFunctionBranch, Condition> conditions;
  return conditions;
}

}  // namespace

RedPointCondition::RedPointCondition(RedPointFunctionBranch branch, bool (*holds)()) {
  AllConditions().emplace(branch, Condition(engine::Nobody, [holds](int64_t) { return holds(); }));
}

RedPointCondition::RedPointCondition(RedPointFunctionBranch branch, bool (*holds)(int64_t)) {
  AllConditions().emplace(branch, holds);
}

bool RedPointSystem::Holds(RedPointFunctionBranch branch, int64_t instanceId) {
  if (!DataManager::NativePlayerData()) return false;
  auto [first, last] = AllConditions().equal_range(branch);
  return std::any_of(first, last, [instanceId](const auto& condition) {
    bool holds = false;
    // A condition that throws leaves holds at false, and the next one is still asked.
    engine::Guarded([&] { holds = condition.second(instanceId); });
    return holds;
  });
}

// --- What is seen ---

void RedPointNode::SetInstanceId(int64_t instanceId) {
  m_InstanceId = instanceId;
  RefreshSoon();
}

void RedPointNode::Refresh() {
  m_IsShow = std::ranges::any_of(Branches, [this](RedPointFunctionBranch branch) {
    return RedPointSystem::Holds(branch, m_InstanceId);
  });
  m_IsShow |= !Feature.empty() && FeatureDoor::HasNews(Feature);
  // Just the alpha changes: the Refresher passes over parts that aren't on, so a node switched off
  // here couldn't show itself again.
  Get<engine::ui::Widget>()->SetAlpha(m_IsShow);
}

REGISTER(RedPointNode)

}  // namespace game
