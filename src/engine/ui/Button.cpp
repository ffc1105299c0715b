#include "engine/ui/Button.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Sprite.h"

namespace engine::ui {

REGISTER(Button)

void Button::OnCreate() {
  if (!ColorTarget) ColorTarget = Find<Widget>();
  if (!IsEnabled()) Show(State::Disabled, How::AtOnce);
}

void Button::OnAfterLoad() {
  if (!m_NormalSprite.empty()) SetNormalSprite(m_NormalSprite);
}

void Button::SetNormalSprite(std::string name) {
  m_NormalSprite = std::move(name);
  auto* sprite = Find<Sprite>();
  if (sprite && SpriteOf(m_State) == m_NormalSprite) sprite->SetSpriteName(m_NormalSprite);
}

void Button::Click() {
  if (!IsOn()) return;
  // It hears of the click even if this closes the dialog around it.
  auto* listener = Find<Listener>();
  Guarded([this] { OnClick(); }, this);
  CallAll(this, Calls);
  if (listener) listener->TellClick();
}

// --- Its looks ---

Button::State Button::FindState() const {
  if (!IsEnabled()) return State::Disabled;
  if (m_Touch) return m_Touch->WouldClick() ? State::Pressed : State::Normal;
  return m_IsHovered ? State::Hover : State::Normal;
}

Button::Look Button::LookOf(State state) const {
  switch (state) {
    case State::Hover:
      return {HoverColor};
    case State::Pressed:
      return {PressedColor, PressedScale};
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
  StopRoutine(m_Animation);
  m_Touch = nullptr;
  m_IsHovered = false;
  ShowAtOnce();
}

void Button::OnPress(bool isPressed) {
  m_Touch = isPressed ? TouchRouter::Get().Current() : nullptr;
  Refresh();
}

void Button::OnHover(bool isOver) {
  m_IsHovered = isOver;
  Refresh();
}

void Button::Refresh() {
  if (IsOn() && !m_Animation.IsRunning()) m_Animation = StartRoutine(Animate());
}

// Runs until the look of the present state is there. A finger that holds the button may still leave it.
Routine Button::Animate() {
  constexpr float duration = 0.1f;
  while (true) {
    if (State state = FindState(); state != m_State) Enter(state);
    m_Progress = std::min(m_Progress + Clock::RealFrameTime() / duration, 1.f);
    Look look = LookOf(m_State);
    Show({Lerp(m_Before.Tint, look.Tint, m_Progress), glm::mix(m_Before.Scale, look.Scale, m_Progress)});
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
  float seconds = how == How::AtOnce ? 0 : isPressed ? 0.06f : 0.12f;
  if (ColorTarget) TweenColor::Begin(ColorTarget->Host(), seconds, ColorOf(state));
  if (PressedScale != 1 && wasPressed != isPressed)
    TweenScale::Begin(Host(), seconds, m_NormalScale * (isPressed ? PressedScale : 1));
  SinkFace(isPressed ? PressedDepth : 0, seconds);
  if (wasDisabled != (state == State::Disabled)) ShowFaceEnabled(wasDisabled);
  if (auto* sprite = Find<Sprite>(); sprite && !m_NormalSprite.empty())
    sprite->SetSpriteName(SpriteOf(state));
}

void Button::SinkFace(float depth, float seconds) {
  if (depth == m_Depth) return;
  for (const Widget* part : {static_cast<Widget*>(Text), Icon.Get()}) {
    if (!part) continue;
    auto* tween = part->Find<TweenPosition>();
    Vector3 place = tween && tween->IsEnabled() ? tween->To : part->Host()->LocalPosition();
    tween = TweenPosition::Begin(part->Host(), seconds, place + Vector3(0, m_Depth - depth, 0));
    tween->Easing = depth < m_Depth ? Easing::BackOut : Easing::Linear;
  }
  m_Depth = depth;
}

void Button::ShowFaceEnabled(bool isEnabled) {
  auto show = [&](Widget* part, Color& normal) {
    if (!part) return;
    if (!isEnabled) normal = part->Color();
    part->SetColor(isEnabled ? normal : DisabledTextColor);
  };
  show(Text, m_TextColor);
  show(Icon, m_IconColor);
  if (Text) Text->ShowOutline(isEnabled);
}

}  // namespace engine::ui
