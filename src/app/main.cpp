#include <dlfcn.h>
#include <malloc.h>

#include <cstdio>
#include <cstdlib>
#include <future>

#include "app/Play.h"
#include "engine/core/Clock.h"
#include "engine/core/CrashReport.h"
#include "engine/core/Exceptions.h"
#include "engine/device/Device.h"
#include "engine/draw/Png.h"
#include "engine/draw/Window.h"
#include "engine/io/Files.h"

using engine::Device;
using engine::Files;
using engine::Window;

namespace {

void UseFilesOf(const std::string& player) {
  std::string name = "players/" + player;
  Files::UseFolders({Files::PackageFolder(), Files::Inside(Files::PersistentFolder(), name),
                     Files::Inside(Files::CacheFolder(), name)});
}

// Stays on the screen while all that the title needs is loaded.
engine::Picture ReadFirstPicture() {
  std::string path = Files::PackageFolder() + "/drawn/art/first-picture.png", file = Files::Read(path);
  return engine::ReadPng({reinterpret_cast<const uint8_t*>(file.data()), file.size()}, path);
}

// Sets up the heap so that it doesn't fragment: after an hour of loading and unloading pictures on several
// threads, the game would otherwise take half as much again.
void KeepMemoryTogether() {
  constexpr int largest = 1 << 20;  // larger blocks return to the system at once
  mallopt(M_MMAP_THRESHOLD, largest);
  mallopt(M_ARENA_MAX, 2);
}

int Run(const app::Options& options) {
  if (!options.Player.empty()) UseFilesOf(options.Player);
  std::future<engine::Picture> firstPicture = std::async(std::launch::async, &ReadFirstPicture);
  Window::Open({"Bastionar", options.Width, options.Height, options.IsHeadless});
  Window::ShowAtOnce(firstPicture.get());

  void* library = dlopen("libapp.so", RTLD_NOW | RTLD_GLOBAL);
  void* play = library ? dlsym(library, "Play") : nullptr;
  if (!play) throw engine::EngineException(std::string("the game can't be loaded: ") + dlerror());
  return reinterpret_cast<decltype(&Play)>(play)(options);
}

}  // namespace

int main(int count, char** arguments) {
  KeepMemoryTogether();
  std::setvbuf(stdout, nullptr, _IOLBF, 0);  // whoever reads along in a file sees each line at once
  try {
    auto options = app::Options::Read(count, arguments);
    if (options.ShowsHelp) {
      std::fputs(app::Options::Help(), stdout);
      return 0;
    }
    engine::CrashReport::Start();
    Device::Known().CommandLine.assign(arguments, arguments + count);
    engine::Clock::SetWallTimeAhead(options.HoursLater);
    Device::Known().IsDeveloperBuild = options.IsDeveloper;
    int result = Run(options);
    Window::Close();
    Device::RestartIfAsked();
    // Threads that wait for an answer may still run: what they use is not taken apart.
    std::fflush(nullptr);
    std::_Exit(result);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}
