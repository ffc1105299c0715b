#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Template.h"

namespace engine::ui {

// The notices of touches on one object, for those who are not a component of it:
//   Listener::Of(cell)->OnClick += Bind<&BagDialog::OnCell>(this);
// The first argument is the object itself. A message such as "OnClick" to the object counts like the touch.
class Listener : public Component, public MessageTaker {
 public:
  // Added when it is missing.
  static Listener* Of(SceneObject* object);

  Event<SceneObject*> OnClick;
  Event<SceneObject*, bool> OnPress;
  Event<SceneObject*, Vector2> OnDrag;  // how far, in units of the root
  Event<SceneObject*> OnDragOver;       // while something is dragged, the finger comes over this object
  Event<SceneObject*> OnDragOut;
  Event<SceneObject*, SceneObject*> OnDrop;  // this object, and the one that was dropped on it
  Event<SceneObject*, bool> OnHover;
  Event<SceneObject*, bool> OnSelect;

  void Clear();

  void OnMessage(std::string_view method, const MessageArgument& argument) override;

 private:
  // A button tells of the clicks that it takes.
  friend class Button;
  void TellClick();
  template <class... Told>
  void Tell(const Event<SceneObject*, Told...>& event, Told... told);
};

// Lists for pressing and releasing that content can fill too.
class EventTrigger : public Component {
 public:
  Event<> OnPressed;
  Event<> OnReleased;
  std::vector<MethodCall> PressCalls, ReleaseCalls;
  FIELDS(Component, PressCalls, ReleaseCalls)

  void OnPress(bool isPressed);
  METHODS(Component, OnPress)
};

// Hands hover, press and click to another object.
class Forwarder : public Component {
 public:
  Ref<SceneObject> Target;
  FIELDS(Component, Target)

  void OnClick();
  void OnPress(bool isPressed);
  void OnHover(bool isOver);
  METHODS(Component, OnClick, OnPress, OnHover)
};

}  // namespace engine::ui
