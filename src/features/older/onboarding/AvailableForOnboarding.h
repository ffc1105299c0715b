#pragma once

#include "engine/scene/SceneObject.h"

namespace game {

// Stands on a widget that a script may point at, or on a part of one that shows only while it can be used.
class AvailableForOnboarding final : public engine::Component {
 public:
  std::string UniqueId;
  FIELDS(Component, UniqueId)

  // What is on the screen under that id: the object that the player taps. None when there is nothing.
  static engine::SceneObject* FindWidget(const std::string& id);

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::SceneObject* Widget() const;
  bool CanBeSeen() const;
};

// It has come, or gone.
struct WidgetAvailableEvent {
  std::string UniqueId;
};
struct WidgetRemovedEvent {
  std::string UniqueId;
};

}  // namespace game
