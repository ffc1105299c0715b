#include "engine/ui/Listener.h"

#include "engine/scene/Template.h"

namespace engine::ui {

REGISTER(Listener)
REGISTER(EventTrigger)
REGISTER(Forwarder)

Listener* Listener::Of(SceneObject* object) {
  return object->GetOrAdd<Listener>();
}

void Listener::Clear() {
  OnClick.Clear();
  OnPress.Clear();
  OnDrag.Clear();
  OnDragOver.Clear();
  OnDragOut.Clear();
  OnDrop.Clear();
  OnHover.Clear();
  OnSelect.Clear();
}

void EventTrigger::OnPress(bool isPressed) {
  isPressed ? OnPressed() : OnReleased();
  CallAll(this, isPressed ? PressCalls : ReleaseCalls);
}

void Forwarder::OnClick() {
  if (IsOn() && Target) SendMessage(Target, "OnClick");
}
void Forwarder::OnPress(bool isPressed) {
  if (IsOn() && Target) SendMessage(Target, "OnPress", isPressed);
}
void Forwarder::OnHover(bool isOver) {
  if (IsOn() && Target) SendMessage(Target, "OnHover", isOver);
}

}  // namespace engine::ui
