#pragma once

#include "battle/actions/UnitAction.h"
#include "engine/scene/Battle.h"

namespace game {

// Something that an army wants to do and may have to wait for. It tells whether it was done, a little later.
class ArmyMove : public AbstractArmyAction {
 public:
  Event YesEvent, NoEvent;
  Float MaxWait = 0, Delay1 = 0, Delay2 = 0;
  FIELDS(AbstractArmyAction, YesEvent, NoEvent, MaxWait, Delay1, Delay2)

  void OnEnter() override {
    m_Delay = engine::Battle::Random().Range(Delay1, Delay2);
    m_End = engine::Battle::Time() + MaxWait;
  }

 protected:
  // Below 0 once it has waited long enough.
  float TimeLeft() const { return static_cast<float>(m_End - engine::Battle::Time()); }
  void Answer(bool isDone) {
    Send(isDone ? YesEvent : NoEvent, m_Delay);
    Finish();
  }

 private:
  float m_Delay = 0;
  double m_End = 0;
};

}  // namespace game
