#pragma once

namespace game {

// Names of preferences that all players of the device share, and that features read themselves. They are part
// of what is stored on the devices.
struct ConfigConstants {
  // From 0 to 1.
  static constexpr const char* PlayerSettingsSoundVolume = "PlayerSettingsSoundVolume";
  static constexpr const char* PlayerSettingsMusicVolume = "PlayerSettingsMusicVolume";
  static constexpr const char* PlayerSettingsQuality = "PlayerSettingsQuality";
};

}  // namespace game
