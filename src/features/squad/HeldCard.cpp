/*
 * Carries a copy of a card under the finger while the original stays where it was, all but
 * invisible. Lift binds the touch and the card's home, and OnUpdate follows the finger while both
 * are set. FlyHome lets go of the touch, so that the tween alone moves the card, and PutDown then
 * shows the original again.
 */
#include "features/squad/HeldCard.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/scene/BoxCollider.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/UICamera.h"
#include "engine/ui/Widget.h"
#include "ui/HeroIconItem.h"

namespace game {

void HeldCard::Lift(const HeroData& hero, HeroIconItem& card, engine::Pin<engine::ui::TouchRecord> touch) {
  // An earlier card may still be in flight. Its home has to be shown again before m_Home is
  // overwritten, or it would stay unseen.
  PutDown();
  constexpr float unseen = 0.001f;  // and still under the finger
  m_Home = card.Get<engine::ui::Widget>();
  m_Home->SetAlpha(unseen);
  m_Touch = std::move(touch);
  Host()->SetActive(true);
  Card->SetData(hero);
  Card->Get<engine::BoxCollider>()->SetEnabled(false);
  Host()->SetLocalPosition(Host()->Parent()->ToLocal(m_Home->Host()->Position()));
  // Keeps the card from jumping to the finger's middle. FingerPlace reads m_Home and m_Touch, so
  // both are set by now.
  m_Grip = Host()->LocalPosition() - FingerPlace();
  m_Tilt = 0;
}

engine::Vector3 HeldCard::FingerPlace() const {
  const auto* camera = engine::ui::UICamera::ForLayer(m_Home->DrawnLayer())->Camera();
  return Host()->Parent()->ToLocal(camera->ScreenToWorld({m_Touch->Position, 0}));
}

// It leans the way it is drawn.
void HeldCard::OnUpdate() {
  if (!m_Touch || !m_Home) return;
  constexpr float degrees = 8, quickness = 10;
  Host()->SetLocalPosition(FingerPlace() + m_Grip);
  float lean = -degrees * std::clamp(m_Touch->Movement.x / 4, -1.f, 1.f);
  // Closes a share of the gap each frame: a fifth at 0.02 s, all of it from 0.1 s on, so a slow
  // frame can't overshoot.
  m_Tilt += (lean - m_Tilt) * std::min(engine::Clock::RealFrameTime() * quickness, 1.f);
  Host()->SetLocalEuler({0, 0, m_Tilt});
}

void HeldCard::FlyHome() {
  m_Touch = nullptr;
  StartRoutine(Fly());
}

engine::Routine HeldCard::Fly() {
  constexpr float seconds = 0.22f;
  Host()->SetLocalEuler({0, 0, 0});
  if (m_Home)
    engine::TweenPosition::Begin(Host(), seconds, Host()->Parent()->ToLocal(m_Home->Host()->Position()))
        ->Easing = engine::Easing::CubicOut;
  co_await engine::RealSeconds(seconds);
  PutDown();
}

void HeldCard::PutDown() {
  if (auto* flight = Host()->Find<engine::TweenPosition>()) flight->SetEnabled(false);
  if (m_Home) m_Home->SetAlpha(1);
  m_Home = nullptr;
  m_Touch = nullptr;
  Host()->SetActive(false);
}

REGISTER(HeldCard)

}  // namespace game
