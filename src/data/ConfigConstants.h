#pragma once

namespace game {

// Names of preferences that all players of the device share, and that features read themselves. They are part
// of what is stored on the devices.
struct ConfigConstants {
  // From 0 to 1.
  static constexpr const char* PlayerSettingsSoundVolume = "PlayerSettingsSoundVolume";
  static constexpr const char* PlayerSettingsMusicVolume = "PlayerSettingsMusicVolume";
  static constexpr const char* PlayerSettingsQuality = "PlayerSettingsQuality";
  static constexpr const char* PlayerSettingsAutoSpawn = "_as";
  static constexpr const char* PlayerSettingsShowFPS = "_sfps";
  static constexpr const char* DisableVfx = "vfx_off";
  // For developer builds.
  static constexpr const char* PlayerSettingsCheatIgnoreCosts = "_ic";
  static constexpr const char* PlayerSettingsCheatIgnoreEnergy = "_ie";
  static constexpr const char* PlayerSettingsCheatIgnoreUnitCooldown = "_iuc";
  static constexpr const char* PlayerSettingsCheatUnlockAllBattles = "_uab";
};

}  // namespace game
