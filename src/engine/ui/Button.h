#pragma once

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Template.h"
#include "engine/ui/TouchRouter.h"

namespace engine::ui {

class Label;
class Widget;

// Can be clicked, and shows whether it is under the mouse, pressed or switched off. That comes on top of the
// colour, image and scale that code or a tween gives to its object.
class Button : public Component {
 public:
  Event<> OnClick;
  // Methods that content has it call then.
  std::vector<MethodCall> Calls;

  // What the colours below are multiplied with: if not set, the widget on the same object.
  Ref<Widget> ColorTarget;
  Color HoverColor{1, 1, 1};
  Color PressedColor{0.8f, 0.8f, 0.8f};
  Color DisabledColor{0.5f, 0.5f, 0.5f};
  // The image of the sprite on the same object, for styles that name all of them; "" leaves what is there.
  std::string NormalSprite;
  // Images that stand in for it. "" leaves it.
  std::string HoverSprite, PressedSprite, DisabledSprite;
  // How much it grows under the mouse, and shrinks under the finger; 1 not at all.
  float HoverScale = 1, PressedScale = 0.95f;

  // What lies on it and sinks with it under the finger. When it is off, the icon is pale, and the text has
  // another colour and no outline.
  Ref<Label> Text;
  Ref<Widget> Icon;
  float PressedDepth = 0;
  Color DisabledTextColor{1, 1, 1, 0.6f};

  // The moments that are heard: see PlaySound.
  std::string PressSound = "button.press", ClickSound = "button.click";
  FIELDS(Component, Calls, MAYBE(ColorTarget), HoverColor, PressedColor, DisabledColor, NormalSprite,
         HoverSprite, PressedSprite, DisabledSprite, HoverScale, PressedScale, MAYBE(Text), MAYBE(Icon),
         PressedDepth, DisabledTextColor, PressSound, ClickSound)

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
  struct Look {
    Color Tint;
    float Scale = 1;
    float Depth = 0;  // to which what lies on it has sunk
  };
  State FindState() const;
  void Enter(State state);
  Look LookOf(State state) const;
  void Show(const Look& look);
  void ShowFaceEnabled(bool isEnabled);
  void ShowAtOnce();
  void Refresh();
  Routine Animate();

  State m_State = State::Normal;
  bool m_IsHovered = false;
  Pin<TouchRecord> m_Touch;  // that presses it
  RoutineHandle m_Animation;
  Look m_Shown, m_Before;  // now, and when it entered the state
  float m_Progress = 1;    // from there to the look of the state
  Vector3 m_OwnScale{1}, m_ShownScale{1};
  bool m_IsFaceEnabled = true;
  Color m_TextColor;
};

}  // namespace engine::ui
