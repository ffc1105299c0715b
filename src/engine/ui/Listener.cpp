/*
 * Turns messages to an object into events for outsiders, calls set up in content, or messages to
 * another object. Listener picks the event by the message's name and argument type, and its
 * handlers run one by one through Tell.
 */
#include "engine/ui/Listener.h"

#include "engine/core/Class.h"
#include "engine/core/Console.h"
#include "engine/ui/Button.h"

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

// One that fails does not silence the others.
template <class... Told>
void Listener::Tell(const Event<SceneObject*, Told...>& event, Told... told) {
  // A disabled listener keeps its handlers but tells them nothing.
  if (!IsEnabled()) return;
  for (const auto& handler : event.Handlers()) Guarded([&] { handler(Host(), told...); }, this);
}

void Listener::TellClick() {
  Tell(OnClick);
}

void Listener::OnMessage(std::string_view method, const MessageArgument& argument) {
  // A name counts only with its own type of argument: "OnPress" without a bool is passed over.
  if (const bool* flag = std::get_if<bool>(&argument)) {
    if (method == "OnPress") Tell(OnPress, *flag);
    if (method == "OnHover") Tell(OnHover, *flag);
    if (method == "OnSelect") Tell(OnSelect, *flag);
  } else if (const auto* way = std::get_if<Vector2>(&argument)) {
    if (method == "OnDrag") Tell(OnDrag, *way);
  } else if (auto* const* dropped = std::get_if<Object*>(&argument)) {
    // The handler gets null when the dropped object is not a SceneObject.
    if (method == "OnDrop") Tell(OnDrop, dynamic_cast<SceneObject*>(*dropped));
  } else {
    // A button on the same object reports its clicks through TellClick; answering the message as
    // well would tell of them twice.
    if (method == "OnClick" && !Find<Button>()) TellClick();
    if (method == "OnDragOver") Tell(OnDragOver);
    if (method == "OnDragOut") Tell(OnDragOut);
  }
}

void EventTrigger::OnPress(bool isPressed) {
  // Handlers added in code run before the calls from content.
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
