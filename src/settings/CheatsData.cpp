#include "settings/CheatsData.h"

#include "data/ConfigConstants.h"
#include "data/GameConfig.h"
#include "engine/device/Device.h"
#include "engine/io/Preferences.h"

namespace game {

bool CheatsData::IsCheatable() {
  return engine::Device::Known().IsDeveloperBuild && GameConfig::Get().CheatsEnabled;
}

static bool IsOn(const char* flag) {
  return CheatsData::IsCheatable() && engine::Preferences::Int(flag) != 0;
}

bool CheatsData::IgnoreCosts() {
  return IsOn(ConfigConstants::PlayerSettingsCheatIgnoreCosts);
}

bool CheatsData::IgnoreUnitCooldown() {
  return IsOn(ConfigConstants::PlayerSettingsCheatIgnoreUnitCooldown);
}

}  // namespace game
