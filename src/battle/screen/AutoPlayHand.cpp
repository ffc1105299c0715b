/*
 * Taps the button that answers an AutoPlayEvent with a hand. Taps may overlap, since each event
 * starts a Tap routine of its own; they share Hand and m_Taps.
 */
#include "battle/screen/AutoPlayHand.h"

#include "battle/screen/BottomHudButton.h"
#include "battle/sim/driver/BattleEvents.h"
#include "engine/core/Class.h"
#include "engine/tween/TweenPlacement.h"
#include "foundation/EventManager.h"

namespace game {

void AutoPlayHand::OnStart() {
  Hand->SetActive(false);
  EventManager::AddListener<&AutoPlayHand::OnPlayed>(this);
}

void AutoPlayHand::OnPlayed(const AutoPlayEvent& event) {
  for (auto* button : Host()->Parent()->GetAllInTree<BottomHudButton>())
    if (button->Does(event.Kind, event.Value)) StartRoutine(Tap(button->Host()->LocalPosition()));
}

engine::Routine AutoPlayHand::Tap(engine::Vector3 place) {
  // A tap that wakes after a newer one has begun finds m_Taps changed, and leaves the hand visible
  // for it.
  int number = ++m_Taps;
  // The drawing points to the right; at the left edge it is turned round.
  float side = place.x < 0 ? -1.f : 1.f;
  constexpr float coming = 0.15f, staying = 0.35f;
  Hand->SetActive(true);
  Hand->SetLocalScale({side, 1, 1});
  // It comes from the side of the middle: for a button at x = -200, from -15 to -95.
  auto* tween = engine::TweenPosition::Begin(Hand, coming, place + engine::Vector3(-105 * side, 25, 0));
  tween->From = place + engine::Vector3(-185 * side, 45, 0);
  co_await engine::Seconds(coming + staying);
  if (number == m_Taps) Hand->SetActive(false);
}

REGISTER(AutoPlayHand)

}  // namespace game
