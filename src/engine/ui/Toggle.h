#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Template.h"

namespace engine::ui {

class Widget;

// Is on or off; a click changes it.
class Toggle : public Component {
 public:
  Event<bool> OnChange;  // with the new value
  std::vector<MethodCall> Calls;
  // Shown while it is on.
  Ref<Widget> Mark;
  // The moments that are heard when the player changes it: see PlaySound.
  std::string OnSound = "toggle.on", OffSound = "toggle.off";
  FIELDS(Component, Calls, MAYBE(Mark), m_Value, OnSound, OffSound)

  bool Value() const { return m_Value; }
  void SetValue(bool value);

  void OnCreate() override;

  void Click();
  template <class Visitor>
  void VisitMethods(Visitor& visitor) {
    Component::VisitMethods(visitor);
    visitor.template Add<&Toggle::Click>("OnClick");
  }

 private:
  bool m_Value = false;
};

}  // namespace engine::ui
