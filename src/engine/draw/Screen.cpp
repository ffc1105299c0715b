/*
 * Keeps the settings of the screen in one shared State and hands on to Window what the platform
 * has to do. A new size is stored by Resized, which also tells the listeners. Capture has the
 * window draw into a texture, and SavePng builds on it to write a file.
 */
#include "engine/draw/Screen.h"

#include <fstream>

#include "engine/core/Exceptions.h"
#include "engine/core/Static.h"
#include "engine/draw/Png.h"
#include "engine/draw/Texture.h"
#include "engine/draw/Window.h"

namespace engine {

namespace {

struct State {
  int Width = 1280, Height = 720;
  Event<> OnResized;
  int QualityLevel = 2;
  int VerticalSync = 1;
  int SleepTimeout = Screen::SystemSleep;
  std::set<Orientation> Allowed{Orientation::LandscapeLeft, Orientation::LandscapeRight};
};
Static<State> screen;

}  // namespace

int Screen::Width() {
  return screen->Width;
}
int Screen::Height() {
  return screen->Height;
}

void Screen::SetSize(int width, int height) {
  if (width < 1 || height < 1) throw ArgumentError("a screen needs a width and a height");
  // Nothing is stored here when the window answers true; otherwise the size is taken over
  // directly.
  if (!Window::SetSize(width, height)) Resized(width, height);
}

void Screen::Resized(int width, int height) {
  // The same size again raises no event.
  if (width == screen->Width && height == screen->Height) return;
  screen->Width = width;
  screen->Height = height;
  // Comes after both values are stored, so listeners read the new size.
  screen->OnResized();
}

Event<>& Screen::OnResized() {
  return screen->OnResized;
}

bool Screen::IsFullScreen() {
  return Window::IsFullScreen();
}
void Screen::SetFullScreen(bool fullScreen) {
  Window::SetFullScreen(fullScreen);
}

int Screen::QualityLevel() {
  return screen->QualityLevel;
}

void Screen::SetQualityLevel(int level) {
  // Values outside are pulled to the nearest level, so the highest is QualityLevels - 1.
  screen->QualityLevel = std::clamp(level, 0, QualityLevels - 1);
}

int Screen::VerticalSync() {
  return screen->VerticalSync;
}
void Screen::SetVerticalSync(int count) {
  screen->VerticalSync = std::clamp(count, 0, 2);
}

int Screen::SleepTimeout() {
  return screen->SleepTimeout;
}
void Screen::SetSleepTimeout(int seconds) {
  screen->SleepTimeout = seconds;
  // Any value but NeverSleep allows sleep; the number of seconds is not passed on.
  Window::AllowSleep(seconds != NeverSleep);
}

void Screen::Allow(Orientation orientation, bool allowed) {
  if (allowed)
    screen->Allowed.insert(orientation);
  else
    screen->Allowed.erase(orientation);
  // The window gets the full set each time, not just the change: the names in the order of the
  // enum, each followed by a space.
  std::string names;
  for (Orientation each : screen->Allowed) names += NameOf(each) + " ";
  Window::AllowOrientations(names);
}

// Makes a new texture on each call. The one who asks has to destroy it, as SavePng does.
Texture* Screen::Capture() {
  Texture* picture = Texture::CreateTarget(Width(), Height(), TextureFormat::RGB24);
  Window::DrawTo(picture);
  return picture;
}

void Screen::SavePng(const std::string& path) {
  Texture* picture = Capture();
  std::vector<uint8_t> bytes = WritePng(picture->ReadPixels());
  // The encoded bytes no longer need the texture, and a failed write below can't leave it behind.
  DestroyNow(picture);
  std::ofstream file(path, std::ios::binary);
  file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
  // Flushing brings out errors that the buffer would hide, such as a full disk. A file that didn't
  // open fails here too.
  if (!file.flush()) throw InputOutputError("can't write the picture " + path);
}

}  // namespace engine
