#pragma once

#include "engine/core/EnumTable.h"

namespace game {

ENUM(GameQualitySetting, Poor, Acceptable, Beautiful, BeautifulPlusAA);

// How much the graphics show.
class QualityUtils {
 public:
  // At the start: what the player has chosen, or else what his device can do.
  static void TestDeviceQuality();
  static GameQualitySetting CurrentQualityLevel();
  // The player's choice, which stays on his device.
  static void SetQualitySettings(GameQualitySetting setting);
};

}  // namespace game
