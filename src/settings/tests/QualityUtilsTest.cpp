/*
 * Walks the processor and memory thresholds of the device test, then shows that a level set by
 * hand outlasts a later test.
 */
#include "settings/QualityUtils.h"

#include "engine/device/Device.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using QualityUtilsTest = GameTest;

TEST_F(QualityUtilsTest, IsWhatTheDeviceCanDoUntilThePlayerChooses) {
  using enum GameQualitySetting;
  auto& device = engine::Device::Known();
  struct Case {
    int Processors, Memory;
    GameQualitySetting Expected;
  };
  // With four processors 1500 already counts as Acceptable and 2000 as Beautiful. Three processors
  // stay Poor even with 8000, while a memory of -1 doesn't pull eight processors down.
  for (const auto& [processors, memory, expected] :
       {Case{4, 1499, Poor}, Case{4, 1500, Acceptable}, Case{4, 2000, Beautiful}, Case{3, 8000, Poor},
        Case{8, -1, Beautiful}}) {
    device.Processors = processors;
    device.MemoryMegabytes = memory;
    QualityUtils::TestDeviceQuality();
    EXPECT_EQ(QualityUtils::CurrentQualityLevel(), expected) << processors << ", " << memory;
  }
  QualityUtils::SetQualitySettings(Poor);
  QualityUtils::TestDeviceQuality();
  EXPECT_EQ(QualityUtils::CurrentQualityLevel(), Poor);
}

}  // namespace
}  // namespace game
