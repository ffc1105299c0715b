#pragma once

#include <string>

#include "engine/core/EnumTable.h"
#include "engine/core/Event.h"

namespace engine {

class Texture;

ENUM(Orientation, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight);

// The program's screen. Without a window (in most tests) it still has a size and settings.
class Screen {
 public:
  // In pixels.
  static int Width();
  static int Height();
  // Resizes our window; the resolution of the monitor stays. In full screen it counts for the time after.
  static void SetSize(int width, int height);
  static Event<>& OnResized();

  static bool IsFullScreen();
  static void SetFullScreen(bool fullScreen);

  // 0 to 3; 3 smooths the edges of shapes. So does 2, the default, where a graphics card does it.
  static constexpr int QualityLevels = 4;
  static int QualityLevel();
  static void SetQualityLevel(int level);
  // How many refreshes of the monitor one frame takes, 0 to 2. With 0, the program keeps its pace by itself.
  static int VerticalSync();
  static void SetVerticalSync(int count);

  // Seconds without a touch until the device may sleep.
  static constexpr int NeverSleep = -1, SystemSleep = -2;
  static int SleepTimeout();
  static void SetSleepTimeout(int seconds);
  static void Allow(Orientation orientation, bool allowed);

  // A picture of the scene as it stands, without transparency; the caller destroys it. Ask at the end of a
  // frame, when everything has its place.
  static Texture* Capture();
  static void SavePng(const std::string& path);

  // The window tells its new size.
  static void Resized(int width, int height);
};

}  // namespace engine
