/*
 * Starts an ability's machine and counts its latch down once at the end.
 */
#include "battle/actions/AbilityLogic.h"

#include "engine/core/Class.h"

namespace game {

REGISTER(AbilityLogic)

void AbilityLogic::ApplyLogic(engine::Pin<CountDownLatch> latch) {
  // Kept before "Start", since the machine may finish within that call.
  m_Latch = std::move(latch);
  AbilityFSM()->Send("Start");
}

void AbilityLogic::OnAbilityComplete() {
  // Emptied first, so a second call counts nothing.
  if (auto latch = std::exchange(m_Latch, nullptr)) latch->CountDown();
}

}  // namespace game
