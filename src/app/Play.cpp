#include "app/Play.h"

#include <thread>

#include "app/AutoPlayer.h"
#include "app/Scenes.h"
#include "app/Showcase.h"
#include "app/Tour.h"
#include "engine/audio/Decoder.h"
#include "engine/audio/SoundDevice.h"
#include "engine/audio/SoundRecording.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Format.h"
#include "engine/core/Stack.h"
#include "engine/device/Device.h"
#include "engine/device/MainThreadQueue.h"
#include "engine/device/WorkerPool.h"
#include "engine/device/services/SignIn.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "engine/draw/Window.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/World.h"
#include "engine/ui/Start.h"
#include "foundation/LoggerHelper.h"
#include "gallery/Gallery.h"
#include "net/CommandManager.h"
#include "settings/SettingUtil.h"
#include "startup/ErrorReport.h"
#include "startup/TitleScreenView.h"

using engine::Clock;
using engine::Device;
using engine::Screen;
using engine::Window;

namespace {

// A long pause, with the window dragged or the machine asleep, is not caught up.
constexpr double LongestFrame = 1 / 3.0;

// Waits until the next frame is due, where the monitor doesn't do it: without vertical sync, or while the
// window is covered.
void WaitForNextFrame(double frameStart) {
  double rate = Window::RefreshRate();
  if (Screen::VerticalSync() > 0) rate = rate / Screen::VerticalSync() * 1.1;
  double rest = frameStart + 1 / rate - Clock::RealTime();
  if (rest > 0) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
}

// Errors of the whole program also go to the log file, and to the publisher.
void StartLog() {
  engine::ReadStacksInBackground();
  using game::LoggerHelper, game::LogLevel;
  LoggerHelper::Init();
  if (!Device::Known().IsDeveloperBuild)
    LoggerHelper::Mask(LogLevel::DEBUG | LogLevel::INFO | LogLevel::WARNING);
  engine::Console::Subscribe(&LoggerHelper::ProcessExceptionReport);
  game::ErrorReport::Start();
}

// Stands in for the sign-in service. Nobody is signed in until the player links an account in the settings;
// that is kept for later runs.
void PrepareSignIn() {
  auto& signIn = engine::FakeSignIn::Get();
  engine::Files::MakeFolder(engine::Files::PersistentFolder());
  signIn.KeepUserIn(engine::Files::PersistentFolder() + "/signed-in");
  engine::SignIn::Player nobody;
  nobody.Outcome = engine::SignIn::Outcome::Cancelled;
  signIn.KnownPlayers = engine::Answers(nobody);
}

// Without a display, time goes on by so much for each frame.
constexpr int FramesASecond = 60;

// "lobby-#.png" stands for a picture of each second.
bool IsSeries(const std::string& picture) {
  return picture.find('#') != std::string::npos;
}

void SaveOfSeries(std::string picture, int second) {
  Screen::SavePng(picture.replace(picture.find('#'), 1, std::to_string(second)));
}

void LogCosts() {
  engine::Console::Log(engine::Format("{0} draw calls, {1} MB of textures",
                                      engine::DrawList::Get().Statistics().DrawCalls,
                                      engine::Texture::BytesOnCard() >> 20));
}

// Whoever closes the window leaves the game first, and what he changed last still reaches the server.
void LeaveGame() {
  engine::FrameLoop::Pause(true);
  const auto& commands = game::CommandManager::Instance();
  for (int frame = 0; frame < FramesASecond && commands && commands->IsAnyUnderWay(); ++frame) {
    const double now = Clock::RealTime();
    engine::FrameLoop::Advance(1.f / FramesASecond);
    WaitForNextFrame(now);
  }
}

// Answers how many frames there were.
int RunFrames(const app::Options& options) {
  std::optional<engine::SoundRecording> heard;
  if (!options.Sound.empty()) heard.emplace();
  bool isByTheClock = !options.IsHeadless || heard;
  double last = Clock::RealTime();
  bool isForOnePicture = !options.Shown.empty() && !options.Screenshot.empty() && options.Frames < 0;
  auto goesOn = [&] {
    return !Window::IsCloseRequested() && !Device::IsEnding() && !app::Tour::IsOver() &&
           !app::AutoPlayer::IsOver() && !(isForOnePicture && app::Showcase::HasSettled());
  };
  bool isWatched = !options.IsHeadless || (!isForOnePicture && options.Tour.empty());
  if (!isWatched) Window::StopDrawingFrames();
  int frame = 0;
  for (; frame != options.Frames && goesOn(); ++frame) {
    double now = Clock::RealTime();
    double sinceLast = now - std::exchange(last, now);
    double passed = isByTheClock ? std::min(sinceLast, LongestFrame) : 1.0 / FramesASecond;
    engine::FrameLoop::Advance(static_cast<float>(passed));
    if (heard) heard->Continue(sinceLast);
    // Frames that aren't drawn are held back to the pace of the clock, as the server answers at that pace.
    if (isByTheClock || !isWatched || engine::DrawList::Get().IsEmpty()) WaitForNextFrame(now);
    if (app::Showcase::IsWaiting())
      frame = 0;
    else if (IsSeries(options.Screenshot) && frame % FramesASecond == 0)
      SaveOfSeries(options.Screenshot, frame / FramesASecond);
  }
  if (!options.Screenshot.empty() && !IsSeries(options.Screenshot)) Screen::SavePng(options.Screenshot);
  if (heard) heard->Save(options.Sound);
  if (options.IsHeadless) LogCosts();
  if (Window::IsCloseRequested()) LeaveGame();
  engine::FrameLoop::Quit();
  return frame;
}

}  // namespace

int Play(const app::Options& options) {
  if (!options.IsHeadless) engine::Preferences::Claim();  // those without a display run side by side
  StartLog();
  // The title has sounds, and would wait for the libraries that read them.
  engine::WorkerPool::Run({engine::Nobody, [] { engine::Decoder::Get(); }});
  Window::Start();
  if (!options.IsHeadless && options.Sound.empty()) engine::SoundDevice::Start();
  engine::ui::Start();
  engine::MainThreadQueue::Start();
  PrepareSignIn();
  app::DeclareScenes();
  if (options.ShowsGallery) {
    engine::World::LoadScene("Gallery");
    gallery::OpenPage(options.GalleryPage);
    if (!options.Tour.empty()) app::Tour::BeginInGallery(options.Tour);
  } else {
    if (options.IsHeadless) game::SettingUtil::SetAdPolicy(1);  // there is nobody to ask
    *game::TitleScreenView::LobbyForNewPlayers =
        !options.Shown.empty() || !options.Battle.empty() || !options.Tour.empty();
    engine::World::LoadScene(0);
    if (!options.Shown.empty()) app::Showcase::Open(options.Shown);
    if (!options.Until.empty()) app::AutoPlayer::PlayUntil(options.Until);
    if (options.Battles > 0) app::AutoPlayer::PlayBattles(options.Battles);
    if (options.HasFastBattles) app::AutoPlayer::FightFast();
    if (!options.Battle.empty()) app::Showcase::Fight(options.Battle);
    if (!options.Tour.empty()) app::Tour::Begin(options.Tour, options.Rounds);
  }
  int frames = RunFrames(options);
  if (!options.FailsOnError) return 0;
  bool isPlaying = !options.Until.empty() || options.Battles > 0;
  if (isPlaying ? !app::AutoPlayer::IsOver() : frames < options.Frames)
    engine::Console::Error("The game ended after " + std::to_string(frames) + " frames.");
  return engine::Console::ErrorCount() > 0 ? 1 : 0;
}
