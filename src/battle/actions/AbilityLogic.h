#pragma once

#include "engine/fsm/Machine.h"
#include "foundation/CountDownLatch.h"

namespace game {

// An ability: a machine that does something to a unit when it gets "Start", and ends with the action
// NotifyAbilityComplete. Whom it is used on stands in the UnitReference beside it.
class AbilityLogic : public engine::Component {
 public:
  engine::fsm::Machine* AbilityFSM() const { return Get<engine::fsm::Machine>(); }

  // Counts the latch down when it is done.
  void ApplyLogic(engine::Pin<CountDownLatch> latch);
  void OnAbilityComplete();

 private:
  engine::Pin<CountDownLatch> m_Latch;
};

}  // namespace game
