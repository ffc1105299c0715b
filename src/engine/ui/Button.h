#pragma once

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Template.h"

namespace engine::ui {

class Label;
class Widget;

// Can be clicked, and shows whether it is under the mouse, pressed or switched off.
class Button : public Component {
 public:
  Event<> OnClick;
  // Methods that content has it call then.
  std::vector<MethodCall> Calls;

  // Its colour is multiplied by those below: at first that of the widget on the same object. None changes no
  // colour.
  Ref<Widget> ColorTarget;
  Color HoverColor{1, 1, 1};
  Color PressedColor{0.8f, 0.8f, 0.8f};
  Color DisabledColor{0.5f, 0.5f, 0.5f};
  // Images for the sprite on the same object. "" leaves the normal one.
  std::string HoverSprite, PressedSprite, DisabledSprite;
  // How much it shrinks under the finger; 1 not at all.
  float PressedScale = 0.95f;

  // What lies on it. Under the finger both sink with the button; when it is off, they lose their colour, and
  // the text its outline.
  Ref<Label> Text;
  Ref<Widget> Icon;
  float PressedDepth = 0;
  Color DisabledTextColor{1, 1, 1, 0.6f};
  FIELDS(Component, Calls, MAYBE(ColorTarget), HoverColor, PressedColor, DisabledColor, HoverSprite,
         PressedSprite, DisabledSprite, PressedScale, MAYBE(Text), MAYBE(Icon), PressedDepth,
         DisabledTextColor, m_NormalSprite)

  const std::string& NormalSprite() const { return m_NormalSprite; }
  void SetNormalSprite(std::string name);

  // As if the player had clicked it.
  void Click();

  void OnCreate() override;
  void OnAfterLoad() override;
  void OnEnable() override;
  void OnDisable() override;

  void OnPress(bool isPressed);
  void OnHover(bool isOver);
  template <class Visitor>
  void VisitMethods(Visitor& visitor) {
    Component::VisitMethods(visitor);
    visitor.template Add<&Button::Click>("OnClick");
    visitor.template Add<&Button::OnPress>("OnPress");
    visitor.template Add<&Button::OnHover>("OnHover");
  }

 private:
  enum class State { Normal, Hover, Pressed, Disabled };
  enum class How { AtOnce, Smoothly };
  void Show(State state, How how);
  void SinkFace(float depth, float seconds);
  void ShowFaceEnabled(bool isEnabled);
  Color ColorOf(State state) const;
  const std::string& SpriteOf(State state) const;

  State m_State = State::Normal;
  bool m_IsHovered = false;
  std::string m_NormalSprite;
  Color m_NormalColor;  // of the target, as it was when the normal state was left
  Vector3 m_NormalScale{1};
  float m_Depth = 0;  // to which the face has sunk
  Color m_TextColor, m_IconColor;
};

}  // namespace engine::ui
