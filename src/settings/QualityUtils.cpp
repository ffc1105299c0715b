/*
 * Sets the quality level of the screen and, along with it, the limit on effects. At the start the
 * level comes from the stored choice or is worked out from the device; later SetQualitySettings
 * stores and applies a new one.
 */
#include "settings/QualityUtils.h"

#include "battle/view/CompiledVfxFactory.h"
#include "data/ConfigConstants.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/io/Preferences.h"

namespace game {

namespace {

constexpr const char* Key = ConfigConstants::PlayerSettingsQuality;

// Fewer than four processors give Poor whatever the memory. With four, 1600 MB give Acceptable and
// 2000 MB Beautiful. Negative memory means unknown and doesn't count against the device.
GameQualitySetting FitFor(const engine::Device::Facts& device) {
  constexpr int manyProcessors = 4, muchMemory = 2000, someMemory = 1500;
  const bool isMemoryKnown = device.MemoryMegabytes >= 0;
  if (device.Processors < manyProcessors) return GameQualitySetting::Poor;
  if (!isMemoryKnown || device.MemoryMegabytes >= muchMemory) return GameQualitySetting::Beautiful;
  return device.MemoryMegabytes >= someMemory ? GameQualitySetting::Acceptable : GameQualitySetting::Poor;
}

void ApplyQuality(int level) {
  engine::Screen::SetQualityLevel(level);
  // Asks the screen for its level again, so the effects follow the one really in force.
  CompiledVfxFactory::SetMaxSpawnedVfxByQualityLevel(engine::Screen::QualityLevel());
}

}  // namespace

void QualityUtils::TestDeviceQuality() {
  ApplyQuality(engine::Preferences::Has(Key) ? engine::Preferences::Int(Key)
                                             : static_cast<int>(FitFor(engine::Device::Known())));
}

GameQualitySetting QualityUtils::CurrentQualityLevel() {
  return static_cast<GameQualitySetting>(engine::Screen::QualityLevel());
}

void QualityUtils::SetQualitySettings(GameQualitySetting setting) {
  // Choosing the level already in force stores nothing.
  if (setting == CurrentQualityLevel()) return;
  engine::Preferences::Set(Key, static_cast<int>(setting));
  ApplyQuality(static_cast<int>(setting));
}

}  // namespace game
