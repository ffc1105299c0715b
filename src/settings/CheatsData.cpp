/*
 * Keeps the developers' switches as 0 or 1 among the device's preferences. Reading one first asks
 * whether cheating is allowed, setting one doesn't, so a stored switch has no effect until both
 * the build and the game config allow it.
 */
#include "settings/CheatsData.h"

#include "data/GameConfig.h"
#include "engine/device/Device.h"
#include "engine/io/Preferences.h"

namespace game {

// Among the preferences of the device.
static std::string KeyOf(CheatFlag flag) {
  // These are stored names: changing one forgets the switch saved under it. Flags without a case
  // are stored under their enum name.
  switch (flag) {
    case CheatFlag::IgnoreCosts:
      return "_ic";
    case CheatFlag::IgnoreUnitCooldown:
      return "_iuc";
    case CheatFlag::UnlockAllBattles:
      return "_uab";
    case CheatFlag::ShowFPS:
      return "_sfps";
    case CheatFlag::DisableVfx:
      return "vfx_off";
    default:
      return engine::NameOf(flag);
  }
}

bool CheatsData::IsCheatable() {
  return engine::Device::Known().IsDeveloperBuild && GameConfig::Get().CheatsEnabled;
}

bool CheatsData::IsOn(CheatFlag flag) {
  return IsCheatable() && engine::Preferences::Int(KeyOf(flag)) != 0;
}

void CheatsData::Set(CheatFlag flag, bool isOn) {
  engine::Preferences::Set(KeyOf(flag), isOn ? 1 : 0);
}

}  // namespace game
