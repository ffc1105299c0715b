/*
 * Answers questions about the machine and carries out requests through SDL, Linux system files and
 * child processes. Requests such as opening an address or vibrating pass IsRecorded first, which
 * in a test writes them down and stops them there. Quit and Restart only set a shared ending,
 * which IsEnding and RestartIfAsked read later. Results from other threads come back through
 * MainThreadQueue.
 */
#include "engine/device/Device.h"

#include <SDL.h>
#include <linux/close_range.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/device/HostLookup.h"
#include "engine/device/MainThreadQueue.h"
#include "engine/device/WorkerPool.h"

namespace engine {

namespace {

struct TestState {
  bool IsRecording = false;
  std::vector<std::string> Recorded;
  std::string Clipboard;
  // Once set, it overrides the real adapters, whether or not calls are being recorded.
  std::optional<NetworkKind> Network;
};

enum class Ending { None, Quit, Restart };

Static<TestState> test;
Static<Ending> ending;
Static<Event<>> lowMemory;

// A test only sees what would have happened.
bool IsRecorded(std::string action) {
  if (test->IsRecording) test->Recorded.push_back(std::move(action));
  return test->IsRecording;
}

// Joins language and country with a hyphen: "zh" and "TW" give "zh-TW", while "en" without a
// country stays "en".
std::string ReadLanguage() {
  SDL_Locale* preferred = SDL_GetPreferredLocales();
  if (!preferred || !preferred->language) return "en";
  std::string language = preferred->language;
  if (preferred->country) language += std::string("-") + preferred->country;
  // One call frees the whole list with its strings, so the texts are copied out before it.
  SDL_free(preferred);
  return language;
}

struct KnownFacts : Device::Facts {
  KnownFacts() {
    Language = ReadLanguage();
    MemoryMegabytes = SDL_GetSystemRAM();
    Processors = SDL_GetCPUCount();
  }
};
Static<KnownFacts> known;

int SDLCALL OnSystemEvent(void*, SDL_Event* event) {
  // SDL may call a watch on whichever thread adds the event, so the listeners are only queued here
  // and run later on the main thread.
  if (event->type == SDL_APP_LOWMEMORY) MainThreadQueue::Add([] { Device::LowMemory()(); });
  return 0;
}

}  // namespace

Device::Facts& Device::Known() {
  return *known;
}

// Adapters whose operstate isn't "up" are skipped. The first that is up and not named "ww…"
// settles the answer; a "ww…" one is only remembered, as another may follow. So wwan0 and eth0
// both up give WiFi, and wwan0 alone gives Mobile. If the folder can't be opened, the loop has
// nothing to visit and the answer is None.
NetworkKind Device::Network() {
  if (test->Network) return *test->Network;
  NetworkKind kind = NetworkKind::None;
  std::error_code error;
  for (const auto& adapter : std::filesystem::directory_iterator("/sys/class/net", error)) {
    std::string state;
    std::ifstream(adapter.path() / "operstate") >> state;
    if (state != "up") continue;
    if (!adapter.path().filename().string().starts_with("ww")) return NetworkKind::WiFi;
    kind = NetworkKind::Mobile;
  }
  return kind;
}

bool Device::IsAppInstalled(const std::string& applicationId) {
  const char* setting = std::getenv("XDG_DATA_DIRS");
  std::istringstream folders(setting && *setting ? setting : "/usr/local/share:/usr/share");
  // Each installed program has a desktop entry that bears its id.
  for (std::string folder; std::getline(folders, folder, ':');)
    if (std::filesystem::exists(folder + "/applications/" + applicationId + ".desktop")) return true;
  return false;
}

// The program that starts next would keep them open, and the player in the game, for as long as it runs.
static void HandOnNoConnections() {
  // Descriptors above standard error are marked to close on exec, not closed now, so this process
  // can go on using them, even when the exec fails.
  close_range(STDERR_FILENO + 1, ~0u, CLOSE_RANGE_CLOEXEC);
}

// The work has a thread of its own because waitpid blocks until the opener ends. Address and
// callback are captured by value, since the caller has long returned by then.
void Device::OpenAddress(const std::string& address, Callback<> failed) {
  if (IsRecorded("OpenAddress " + address)) return;
  std::thread([address, failed] {
    const double start = Clock::RealTime();
    std::string program = "xdg-open", argument = address;
    char* const command[] = {program.data(), argument.data(), nullptr};
    pid_t opener = 0;
    int result = 0;
    HandOnNoConnections();
    // A wait that fails tells nothing about the opener, so it counts as success, like exit status
    // 0.
    if (posix_spawnp(&opener, command[0], nullptr, nullptr, command, environ) == 0 &&
        (waitpid(opener, &result, 0) < 0 || result == 0))
      return;
    // It may stay for as long as the browser does, whose end says nothing about the address.
    constexpr double longestTry = 10;
    // An opener that fails after 12 seconds is ignored; one that fails after 2 leads to the
    // warning and to `failed`.
    if (Clock::RealTime() > start + longestTry) return;
    Console::Warning("can't open the address " + address);
    MainThreadQueue::Add(failed);
  }).detach();
}

void Device::Vibrate() {
  if (IsRecorded("Vibrate")) return;
  constexpr int Milliseconds = 400;
  // Opened at the first call and kept. Without a device that can rumble it stays null, and later
  // calls do nothing.
  static SDL_Haptic* vibrator = [] {
    SDL_Haptic* found = SDL_InitSubSystem(SDL_INIT_HAPTIC) == 0 ? SDL_HapticOpen(0) : nullptr;
    return found && SDL_HapticRumbleInit(found) == 0 ? found : nullptr;
  }();
  if (vibrator) SDL_HapticRumblePlay(vibrator, 1, Milliseconds);
}

void Device::CopyToClipboard(const std::string& text) {
  if (IsRecorded("CopyToClipboard " + text)) {
    // Lets Clipboard return the text to the test while the real clipboard stays untouched.
    test->Clipboard = text;
    return;
  }
  if (SDL_SetClipboardText(text.c_str()) != 0)
    Console::Warning(std::string("can't copy to the clipboard: ") + SDL_GetError());
}

std::string Device::Clipboard() {
  if (test->IsRecording) return test->Clipboard;
  char* copied = SDL_GetClipboardText();
  std::string text = copied ? copied : "";
  SDL_free(copied);
  return text;
}

void Device::ShowBusyIndicator(bool isShown) {
  if (IsRecorded(isShown ? "ShowBusyIndicator" : "HideBusyIndicator")) return;
  static SDL_Cursor* busy = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_WAIT);
  SDL_SetCursor(isShown ? busy : SDL_GetDefaultCursor());
}

void Device::Quit() {
  if (IsRecorded("Quit")) return;
  *ending = Ending::Quit;
}

void Device::Restart() {
  if (IsRecorded("Restart")) return;
  *ending = Ending::Restart;
}

bool Device::IsEnding() {
  return *ending != Ending::None;
}

// On success execv replaces this program and doesn't return, so the error line is reached only on
// failure. The argument pointers lead into the known CommandLine, which must not change before the
// call.
void Device::RestartIfAsked() {
  if (*ending != Ending::Restart) return;
  std::vector<char*> arguments;
  for (std::string& word : known->CommandLine) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  HandOnNoConnections();
  execv("/proc/self/exe", arguments.data());
  Console::Error(std::string("can't start again: ") + std::strerror(errno));
}

// The blocking look-up runs on a worker; its result travels in a second action, so that `done` is
// called on the main thread.
void Device::LookUpHost(const std::string& host, Callback<void(const std::vector<std::string>&)> done) {
  WorkerPool::Run(
      {Nobody, [host, done] {
         MainThreadQueue::Add({Nobody, [done, addresses = FindHostAddresses(host)] { done(addresses); }});
       }});
}

Event<>& Device::LowMemory() {
  // The initializer of the static runs once, so the watch is added at the first call and not
  // again.
  static const bool isWatching = (SDL_AddEventWatch(&OnSystemEvent, nullptr), true);
  static_cast<void>(isWatching);
  return *lowMemory;
}

void Device::RecordForTest(bool isRecording) {
  // Only the flag changes: lines recorded earlier stay until the test clears them.
  test->IsRecording = isRecording;
}

std::vector<std::string>& Device::Recorded() {
  return test->Recorded;
}

void Device::SetNetworkForTest(NetworkKind kind) {
  test->Network = kind;
}

}  // namespace engine
