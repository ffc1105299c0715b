#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// The settings of the game, but for its volume: see VolumeSettings.
class ConfigSubpage final : public engine::Component {
 public:
  engine::Ref<engine::ui::PopupList> VisualQualitySelector, PlaySpeedSelector, LanguageButton;
  engine::Ref<engine::ui::Toggle> NotificationSelector;
  engine::Ref<engine::ui::Toggle> ShowUnitHpSelector, ShowDamagTextSelector;  // in battles
  engine::Ref<engine::ui::Label> VersionLabel;
  engine::Ref<engine::SceneObject> GiftCode;
  FIELDS(Component, VisualQualitySelector, PlaySpeedSelector, LanguageButton, NotificationSelector,
         ShowUnitHpSelector, ShowDamagTextSelector, VersionLabel, GiftCode)

  void OnNotifications();
  void OnUnitHp();
  void OnDamageText();
  void OnHelpButtonPress();
  void OnAccount();
  void OnGiftCode();
  METHODS(Component, OnNotifications, OnUnitHp, OnDamageText, OnHelpButtonPress, OnAccount, OnGiftCode)

  void OnStart() override;

 private:
  // In the player's language, which may change meanwhile.
  void OfferChoices();
  void OnQuality(const std::string&);
  void OnSpeed(const std::string&);
  void OnLanguage(const std::string&);
};

}  // namespace game
