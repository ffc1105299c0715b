#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace engine {

class Texture;

enum class Orientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

// The program's screen. Without a window (in most tests) it has a size and settings, and draws nothing.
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
  static float DotsPerInch();

  // 0 to 3; 3 smooths the edges.
  static int QualityLevel();
  static const std::string& QualityName(int level);
  static constexpr int QualityLevels = 4;
  static void SetQualityLevel(int level);
  // How many refreshes of the monitor one frame takes, 0 to 2. With 0, TargetFrameRate holds.
  static int VerticalSync();
  static void SetVerticalSync(int count);
  static int TargetFrameRate();
  static void SetTargetFrameRate(int framesInSecond);  // -1 is the monitor's

  static constexpr int NeverSleep = -1, SystemSleep = -2;
  static int SleepTimeout();
  static void SetSleepTimeout(int seconds);
  static bool IsAllowed(Orientation orientation);
  static void Allow(Orientation orientation, bool allowed);
  static Orientation CurrentOrientation();

  // What the last frame showed. Ask at the end of a frame: the next one is drawn and captured.
  static Texture* Capture();
  static void SavePng(const std::string& path);
};

}  // namespace engine
