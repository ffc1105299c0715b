/*
 * Lets scripts find widgets by id and hear of taps on them. Each marker queues an event when it's
 * enabled or disabled, and reports its id to OnboardManager when its touch area is clicked.
 * FindWidget searches the markers in the world and gives the touch area of the first one that can
 * be seen.
 */
#include "features/older/onboarding/AvailableForOnboarding.h"

#include "engine/core/Class.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/World.h"
#include "engine/ui/Listener.h"
#include "features/older/onboarding/OnboardManager.h"
#include "foundation/EventManager.h"

namespace game {

engine::SceneObject* AvailableForOnboarding::FindWidget(const std::string& id) {
  for (const auto* widget : engine::World::FindAll<AvailableForOnboarding>())
    if (widget->UniqueId == id && widget->CanBeSeen()) return widget->Widget();
  return nullptr;
}

// The collider that takes the taps may sit further up than the marker; without one the marker's
// own object has to do.
engine::SceneObject* AvailableForOnboarding::Widget() const {
  const auto* touchArea = Host()->FindInParents<engine::Collider>();
  return touchArea ? touchArea->Host() : Host();
}

// What can't be touched for now may be hidden by other means than its object.
bool AvailableForOnboarding::CanBeSeen() const {
  const auto* touchArea = Host()->FindInParents<engine::Collider>();
  return IsOn() && (!touchArea || touchArea->IsOn());
}

void AvailableForOnboarding::OnStart() {
  engine::ui::Listener::Of(Widget())->OnClick += {this, [this](engine::SceneObject*) {
                                                    // The listener sits on the touch area, which may
                                                    // still be tapped while this marker is off; such a
                                                    // tap doesn't count.
                                                    if (IsOn()) OnboardManager::Report(UniqueId);
                                                  }};
}

void AvailableForOnboarding::OnEnable() {
  EventManager::QueueEvent(WidgetAvailableEvent{UniqueId});
}

void AvailableForOnboarding::OnDisable() {
  EventManager::QueueEvent(WidgetRemovedEvent{UniqueId});
}

REGISTER(AvailableForOnboarding)

}  // namespace game
