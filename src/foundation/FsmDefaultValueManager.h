#pragma once

#include "engine/fsm/Machine.h"

namespace game {

// For state machines that are used again: when one is switched on to start anew, its variables get the values
// back that they had at first.
class FsmDefaultValueManager final : public engine::Component {
 public:
  void OnCreate() override;
  void OnEnable() override;

 private:
  engine::Ref<engine::fsm::Machine> m_AttachedFsm;
  std::vector<engine::Pin<engine::fsm::Variable>> m_DefaultVars;
};

}  // namespace game
