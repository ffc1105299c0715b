#include "engine/ui/Button.h"

#include "engine/core/Class.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TweenWidget.h"

namespace engine::ui {

REGISTER(Button)

void Button::OnCreate() {
  auto* sprite = Find<Sprite>();
  if (m_NormalSprite.empty() && sprite) m_NormalSprite = sprite->SpriteName();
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
  OnClick();
  CallAll(this, Calls);
}

void Button::OnEnable() {
  Show(State::Normal, How::AtOnce);
}

void Button::OnDisable() {
  m_IsHovered = false;
  // An object that is hidden as a whole comes back as it was.
  Show(Host()->IsActive() ? State::Disabled : State::Normal, How::AtOnce);
}

void Button::OnPress(bool isPressed) {
  if (IsOn()) Show(isPressed ? State::Pressed : m_IsHovered ? State::Hover : State::Normal, How::Smoothly);
}

void Button::OnHover(bool isOver) {
  m_IsHovered = isOver;
  if (IsOn() && m_State != State::Pressed) Show(isOver ? State::Hover : State::Normal, How::Smoothly);
}

Color Button::ColorOf(State state) const {
  switch (state) {
    case State::Hover:
      return m_NormalColor * HoverColor;
    case State::Pressed:
      return m_NormalColor * PressedColor;
    case State::Disabled:
      return m_NormalColor * DisabledColor;
    default:
      return m_NormalColor;
  }
}

const std::string& Button::SpriteOf(State state) const {
  const std::string* name = state == State::Hover      ? &HoverSprite
                            : state == State::Pressed  ? &PressedSprite
                            : state == State::Disabled ? &DisabledSprite
                                                       : &m_NormalSprite;
  return name->empty() ? m_NormalSprite : *name;
}

void Button::Show(State state, How how) {
  if (state == m_State) return;
  if (m_State == State::Normal) {
    // Where a tween back to normal is still under way, its end counts.
    auto* color = ColorTarget ? ColorTarget->Find<TweenColor>() : nullptr;
    if (ColorTarget) m_NormalColor = color && color->IsEnabled() ? color->To : ColorTarget->Color();
    auto* scale = Find<TweenScale>();
    m_NormalScale = scale && scale->IsEnabled() ? scale->To : Host()->LocalScale();
  }
  bool wasPressed = m_State == State::Pressed, isPressed = state == State::Pressed;
  bool wasDisabled = m_State == State::Disabled;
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
