#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// The settings of the game, but for its volume: see VolumeSettings.
class ConfigSubpage final : public engine::Component {
 public:
  engine::Ref<engine::ui::Toggle> NotificationSelector;
  engine::Ref<engine::ui::Label> VersionLabel;
  FIELDS(Component, NotificationSelector, VersionLabel)

  void OnNotifications();
  void BTN_LinkPrivacyPolicy();
  METHODS(Component, OnNotifications, BTN_LinkPrivacyPolicy)

  void OnStart() override;
};

}  // namespace game
