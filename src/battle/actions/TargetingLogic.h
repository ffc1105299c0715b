#pragma once

#include <optional>
#include <set>

#include "battle/sim/unit/UnitInstance.h"
#include "engine/fsm/Machine.h"

namespace game {

// How a unit finds whom to fight: a machine that gets "GetTargets", chooses with its actions, and ends with
// NotifyTargetingComplete. That may take some steps.
class TargetingLogic : public engine::Component {
 public:
  using Units = std::vector<engine::Ref<UnitInstance>>;

  engine::fsm::Machine* TargetingFSM() const { return Get<engine::fsm::Machine>(); }

  // A pass that is under way calls nobody any more.
  void ApplyLogic(engine::Callback<> onComplete = {});
  void OnTargetingComplete();
  void ClearCallback() { m_OnComplete = nullptr; }

  std::optional<Units> Targets;  // none while a pass looks for them
  bool HasTargets() const { return Targets && !Targets->empty(); }
  bool AnyAlive() const;

  Units StoredTargets;                       // remembered from pass to pass
  engine::Ref<UnitInstance> TargetOverride;  // who forces it to fight him

  void OnDisable() override;

 private:
  engine::Callback<> m_OnComplete;
};

}  // namespace game
