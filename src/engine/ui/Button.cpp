/*
 * Turns touches, hovering and being switched off into one state, and moves tint, scale and depth
 * towards the look of that state. OnPress and OnHover only note what happened and call Refresh,
 * which starts Animate; that routine finds the state anew in each frame. Enter begins a transition
 * and Show applies one moment of it. ShowAtOnce skips the transition when the button is created,
 * enabled or disabled.
 */
#include "engine/ui/Button.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/ui/Label.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Sprite.h"

namespace engine::ui {

REGISTER(Button)

void Button::OnCreate() {
  if (!ColorTarget) ColorTarget = Find<Widget>();
  ShowAtOnce();
}

void Button::OnAfterLoad() {
  auto* sprite = Find<Sprite>();
  if (sprite && !NormalSprite.empty()) sprite->SetSpriteName(NormalSprite);
  // It may have got another style under the mouse.
  if (m_State == State::Normal) return;
  Enter(m_State);
  Refresh();
}

void Button::Click() {
  if (!IsOn()) return;
  // It hears of the click even if this closes the dialog around it.
  auto* listener = Find<Listener>();
  PlaySound(ClickSound);
  Guarded([this] { OnClick(); }, this);
  CallAll(this, Calls);
  if (listener) listener->TellClick();
}

// --- Its looks ---

Button::State Button::FindState() const {
  if (!IsEnabled()) return State::Disabled;
  // While a touch holds the button, hovering doesn't count: a finger that would no longer click
  // shows the normal look.
  if (m_Touch) return m_Touch->WouldClick() ? State::Pressed : State::Normal;
  return m_IsHovered ? State::Hover : State::Normal;
}

Button::Look Button::LookOf(State state) const {
  switch (state) {
    case State::Hover:
      return {HoverColor, HoverScale};
    case State::Pressed:
      return {PressedColor, PressedScale, PressedDepth};
    case State::Disabled:
      return {DisabledColor};
    default:
      return {};
  }
}

void Button::OnEnable() {
  ShowAtOnce();
}

void Button::OnDisable() {
  // The routine is stopped and touch and hover are forgotten, so that the button doesn't come back
  // pressed when it is enabled again.
  StopRoutine(m_Animation);
  m_Touch = nullptr;
  m_IsHovered = false;
  ShowAtOnce();
}

void Button::OnPress(bool isPressed) {
  m_Touch = isPressed ? TouchRouter::Get().Current() : nullptr;
  if (isPressed && IsOn()) PlaySound(PressSound);
  Refresh();
}

void Button::OnHover(bool isOver) {
  m_IsHovered = isOver;
  Refresh();
}

void Button::Refresh() {
  // One routine is enough: if it is still running, it notices the new state in its next round.
  if (IsOn() && !m_Animation.IsRunning()) m_Animation = StartRoutine(Animate());
}

// Runs until the look of the present state is there. A finger that holds the button may still leave it.
Routine Button::Animate() {
  constexpr float duration = 0.1f;
  while (true) {
    if (State state = FindState(); state != m_State) Enter(state);
    // Real time, so 0.02 seconds take it a fifth of the way.
    m_Progress = std::min(m_Progress + Clock::RealFrameTime() / duration, 1.f);
    Look look = LookOf(m_State);
    Show({Lerp(m_Before.Tint, look.Tint, m_Progress), glm::mix(m_Before.Scale, look.Scale, m_Progress),
          glm::mix(m_Before.Depth, look.Depth, m_Progress)});
    // With a touch it goes on even when the look is complete, because WouldClick may change
    // without any call to Refresh.
    if (m_Progress == 1 && !m_Touch) co_return;
    co_await NextFrame();
  }
}

void Button::ShowAtOnce() {
  Enter(FindState());
  m_Progress = 1;
  Show(LookOf(m_State));
}

void Button::Enter(State state) {
  m_State = state;
  // The transition starts from what is shown at this moment, so one that is interrupted halfway
  // doesn't jump.
  m_Before = m_Shown;
  m_Progress = 0;
  if (auto* sprite = Find<Sprite>())
    sprite->SetStandIn(state == State::Hover      ? HoverSprite
                       : state == State::Pressed  ? PressedSprite
                       : state == State::Disabled ? DisabledSprite
                                                  : "");
  ShowFaceEnabled(state != State::Disabled);
}

void Button::ShowFaceEnabled(bool isEnabled) {
  // Goes on only when the value changes. Otherwise a second call for a disabled button would
  // remember the disabled colour as the text's own.
  if (std::exchange(m_IsFaceEnabled, isEnabled) == isEnabled) return;
  if (Icon) Icon->SetTint({1, 1, 1, isEnabled ? 1 : 0.5f});
  if (!Text) return;
  if (!isEnabled) m_TextColor = Text->Color();
  Text->SetColor(isEnabled ? m_TextColor : DisabledTextColor);
  Text->ShowOutline(isEnabled);
}

void Button::Show(const Look& look) {
  // Only the difference to the last depth is moved: going from 0 to 4 lowers the parts by 4, and
  // going back raises them by 4. Their own positions need not be remembered.
  Vector3 sunk(0, m_Shown.Depth - look.Depth, 0);
  for (const Widget* part : {static_cast<Widget*>(Text), Icon.Get()})
    if (part && sunk.y != 0) part->Host()->SetLocalPosition(part->Host()->LocalPosition() + sunk);
  m_Shown = look;
  if (ColorTarget) ColorTarget->SetTint(look.Tint);
  // Somebody else may have changed the scale since.
  Vector3 present = Host()->LocalScale();
  // A scale that isn't the one set here last becomes the new base. If a tween sets 2 while the
  // button is pressed at 0.95, the base is 2 and 1.9 is shown.
  if (present != m_ShownScale) m_OwnScale = present;
  m_ShownScale = m_OwnScale * look.Scale;
  Host()->SetLocalScale(m_ShownScale);
}

}  // namespace engine::ui
