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
    std::string Language;      // "en", "zh-TW"
    int MemoryMegabytes = -1;  // -1 when unknown
    int Processors = 1;
    bool IsDeveloperBuild = false;
    std::vector<std::string> CommandLine;
  };
  // Found out when first asked for. The main program and tests may change them.
  static Facts& Known();

  // A cable counts as Wi-Fi.
  static NetworkKind Network();
  static bool IsAppInstalled(const std::string& applicationId);

  // Opens an address with the program that the device has for it; `failed` is called when there is none.
  static void OpenAddress(const std::string& address, Callback<> failed = nullptr);
  static void Vibrate();
  static void CopyToClipboard(const std::string& text);
  // What was copied last, here or in another program; "" when it is no text.
  static std::string Clipboard();
  static void ShowBusyIndicator(bool isShown);

  // Both let the frame finish: the main program runs frames until IsEnding, then calls RestartIfAsked.
  static void Quit();
  static void Restart();
  static bool IsEnding();
  static void RestartIfAsked();

  // The addresses come on the main thread; none when the look-up fails.
  static void LookUpHost(const std::string& host, Callback<void(const std::vector<std::string>&)> done);

  // Raised on the main thread when the device is short of memory.
  static Event<>& LowMemory();

  // From now on actions do nothing but add a line such as "OpenAddress https://…" to Recorded.
  static void RecordForTest(bool isRecording = true);
  static std::vector<std::string>& Recorded();
  static void SetNetworkForTest(NetworkKind kind);
};

}  // namespace engine
