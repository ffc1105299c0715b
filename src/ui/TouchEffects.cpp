/*
 * Follows the first touch with a trail and shows a spark where a tap ends. OnUpdate does both each
 * frame, with places that PlaceOf converts from pixels to the units of the UI.
 */
#include "ui/TouchEffects.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Input.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Root.h"
#include "engine/ui/TweenWidget.h"

namespace game {

using engine::ui::Root;

void TouchEffects::OnUpdate() {
  const auto& touches = engine::Input::Touches();
  if (touches.empty()) return Trail->SetActive(false);
  const engine::Touch& touch = touches.front();
  engine::Vector3 place = PlaceOf(touch.Position);
  if (touch.Phase == engine::TouchPhase::Began) m_PressedAt = touch.Position;
  bool isPaused = engine::Clock::TimeScale() < 1;
  // A slowed or halted game hides the trail; the spark below doesn't ask for it.
  Trail->SetActive(!touch.IsOver() && !isPaused);
  Trail->SetLocalPosition(place);
  constexpr float tremble = 2;  // pixels
  if (touch.Phase == engine::TouchPhase::Ended && distance(touch.Position, m_PressedAt) < tremble)
    ShowSpark(place);
}

engine::Vector3 TouchEffects::PlaceOf(engine::Vector2 pixels) const {
  float scale = Host()->FindInParents<Root>()->PixelSizeAdjustment();
  // Counts from the middle of the screen: on a width of 1000, pixel 750 at a scale of 0.5 is 125.
  return {(pixels - Root::ScreenSize() / 2.f) * scale, 0};
}

void TouchEffects::ShowSpark(engine::Vector3 place) {
  constexpr float seconds = 0.3f;
  Spark->SetActive(true);
  Spark->SetLocalPosition(place);
  // Grows from 0.3 to full size while it fades out.
  engine::TweenScale::Begin(Spark, seconds, {1, 1, 1})->From = {0.3f, 0.3f, 1};
  engine::ui::TweenAlpha::Begin(Spark, seconds, 0)->From = 1;
}

REGISTER(TouchEffects)

}  // namespace game
