/*
 * Starts a search for targets by clearing the old result and waking the state machine, whose end
 * comes back through OnTargetingComplete.
 */
#include "battle/actions/TargetingLogic.h"

#include "engine/core/Class.h"

namespace game {

REGISTER(TargetingLogic)

void TargetingLogic::ApplyLogic(engine::Callback<> onComplete) {
  Targets.reset();
  m_OnComplete = std::move(onComplete);
  TargetingFSM()->Send("GetTargets");
}

// It may be told again, and may begin another pass meanwhile.
void TargetingLogic::OnTargetingComplete() {
  // A copy is called, because the callback may replace m_OnComplete through ApplyLogic while it
  // runs.
  engine::Callback<> onComplete = m_OnComplete;
  if (onComplete) onComplete();
}

bool TargetingLogic::AnyAlive() const {
  return Targets && std::any_of(Targets->begin(), Targets->end(),
                                [](const auto& unit) { return unit && unit->IsAliveAndViewable(); });
}

void TargetingLogic::OnDisable() {
  Targets.reset();
  StoredTargets.clear();
  m_OnComplete = nullptr;
}

}  // namespace game
