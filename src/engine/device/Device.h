#pragma once

#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace engine {

enum class NetworkKind { None, Mobile, WiFi };

// What the program knows of the device and asks of it.
class Device {
 public:
  struct Facts {
    std::string PlatformKind = "device";
    std::string ApplicationId = "bastionar";
    std::string Language = "en";  // of the device, as "en" or "zh-TW"
    int MemoryMegabytes = -1;     // -1 when unknown
    int Processors = 1;
    std::string GraphicsVersion;  // set by the renderer
    bool IsDeveloperBuild = false;
    bool IsPlaying = true;
    std::vector<std::string> CommandLine;
  };
  // Read from the device when first asked for. The main program and tests may change them.
  static Facts& Known();

  static NetworkKind Network();
  static bool IsAppInstalled(const std::string& applicationId);

  // Opens an address with the program that the device has for it.
  static void OpenAddress(const std::string& address);
  static void Vibrate();
  static void CopyToClipboard(const std::string& text);
  static void ShowBusyIndicator(bool isShown);
  static void SetRunsInBackground(bool runs);
  static void Quit();
  static void Restart();

  // Looks a host's addresses up on the worker pool; the answer comes on the main thread, empty on failure.
  static void LookUpHost(const std::string& host, Callback<void(const std::vector<std::string>&)> done);

  // The device is short of memory.
  static Event<>& LowMemory();
};

}  // namespace engine
