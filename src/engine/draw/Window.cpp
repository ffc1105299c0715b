/*
 * Opens the window and its OpenGL ES 3 context through SDL, passes what the player does on to the
 * engine, and brings the draw list's picture to the screen or into a texture. The state lies in
 * one record, open, which Open fills step by step and Close resets. ReadEvents empties SDL's queue
 * through OnEvent, which sorts the events out to Input, Screen and FrameLoop. Start hooks
 * DrawFrame into the Draw stage; DrawFrame and DrawTo share DrawScene, which adds the smoothing.
 * Without a display the frames go to an image off screen instead.
 */
#include "engine/draw/Window.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>
#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <fstream>

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Input.h"
#include "engine/draw/Png.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "engine/io/Files.h"
#include "engine/scene/FrameLoop.h"

namespace engine {

namespace {

// A picture in the graphics card's memory that is smoothed, or shown nowhere.
struct OffscreenImage {
  // Both names stay 0 until the first Fit. Nothing here deletes them: they end with the context,
  // and the reset in Close brings back the zeros, so that a later context gets new ones.
  GLuint Framebuffer = 0, Colors = 0;
  int Width = 0, Height = 0, Samples = 0;

  // Gives the image this size, creating its names once and only replacing the storage after that.
  // Zero samples make an ordinary image. When nothing has changed it returns before binding
  // anything, so callers must not count on the framebuffer being bound afterwards.
  void Fit(int width, int height, int samples) {
    if (Framebuffer && width == Width && height == Height && samples == Samples) return;
    if (!Framebuffer) {
      glGenFramebuffers(1, &Framebuffer);
      glGenRenderbuffers(1, &Colors);
    }
    Width = width, Height = height, Samples = samples;
    glBindRenderbuffer(GL_RENDERBUFFER, Colors);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, Framebuffer);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, Colors);
  }

  // Both rectangles are the same because OpenGL ES 3 refuses to resolve a multisampled image with
  // a shift or a change of size.
  void CopyTo(GLuint framebuffer) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
    glBlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  }
};

// Close assigns a fresh value to the whole record, so a field added here needs a default that is
// right for a closed window.
struct OpenWindow {
  SDL_Window* Window = nullptr;
  SDL_GLContext Context = nullptr;
  bool IsHeadless = false;
  bool IsHidden = false, IsWatched = true;
  int Samples = 0;  // that the driver can smooth with
  bool IsSmoothingCheap = false;
  // The interval last given to SDL. It starts at -1, so the first frame sets any other value.
  int SwapInterval = -1;
  int Width = 0, Height = 0;  // outside full screen, in the desktop's points
  bool WasMaximized = false;  // before full screen
  OffscreenImage Smoothed, Plain;
};
OpenWindow open;
// Lies outside the record, so closing the window doesn't clear it.
bool isCloseRequested = false;

[[noreturn]] void Refuse(const std::string& what) {
  // Copied before Close, whose own SDL calls could replace the message.
  std::string reason = SDL_GetError();
  Window::Close();
  throw EngineException(what + (reason.empty() ? "." : " (" + reason + ")."));
}

// Mouse positions come in the desktop's points, from the top; a sharp screen has several pixels for each.
Vector2 ToPixels(int x, int y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(open.Window, &width, &height);
  // The half aims at the middle of a point. With 1280 x 720 points on 2560 x 1440 pixels, the
  // point (0, 0) becomes (0.5 * 2, 1440 - 0.5 * 2) = (1, 1439), near the top left corner, as y
  // counts from the bottom here.
  return {(static_cast<float>(x) + 0.5f) * static_cast<float>(Screen::Width()) / static_cast<float>(width),
          static_cast<float>(Screen::Height()) - (static_cast<float>(y) + 0.5f) *
                                                     static_cast<float>(Screen::Height()) /
                                                     static_cast<float>(height)};
}

// Key uses the ASCII code for what has one, with letters as capitals: 'a', 97, becomes 'A', 65.
// The letters must therefore come before the general ASCII case. What has no match gives
// Key::None, which OnKey drops.
Key ToKey(const SDL_Keysym& key) {
  SDL_Keycode code = key.sym;
  if (code >= 'a' && code <= 'z') return static_cast<Key>(code - 'a' + 'A');
  if (code > 0 && code < 128) return static_cast<Key>(code);
  // SDL numbers these keys in a row, and Key must do so too: F3 is F1 + 2.
  if (code >= SDLK_F1 && code <= SDLK_F12)
    return static_cast<Key>(static_cast<int>(Key::F1) + code - SDLK_F1);
  switch (code) {
    case SDLK_AC_BACK:
      return Key::Escape;
    case SDLK_KP_ENTER:
      return Key::Return;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    case SDLK_PAGEUP:
      return Key::PageUp;
    case SDLK_PAGEDOWN:
      return Key::PageDown;
    case SDLK_INSERT:
      return Key::Insert;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT:
      return Key::Shift;
    case SDLK_LCTRL:
    case SDLK_RCTRL:
      return Key::Control;
    case SDLK_LALT:
    case SDLK_RALT:
      return Key::Alt;
    default:
      break;
  }
  // Where a keyboard has other letters, a key counts as the Latin one in its place: Ctrl+C copies everywhere.
  bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
  // On a Cyrillic layout the key in the place of C has a code far above 127, but its scancode is
  // C's, so it gives 'A' + 2 = 'C'.
  return isLetter ? static_cast<Key>('A' + key.scancode - SDL_SCANCODE_A) : Key::None;
}

// The keys for full screen are used up here, pressed or released, and don't reach Input.
void OnKey(const SDL_KeyboardEvent& event) {
  bool isDown = event.type == SDL_KEYDOWN;
  const SDL_Keysym& key = event.keysym;
  bool isFullScreenKey = key.sym == SDLK_F11 || (key.sym == SDLK_RETURN && (key.mod & KMOD_ALT));
  if (isFullScreenKey) {
    // Repeats are left out, or holding the key down would switch back and forth.
    if (isDown && !event.repeat) Screen::SetFullScreen(!Screen::IsFullScreen());
    return;
  }
  if (Key known = ToKey(key); known != Key::None)
    Input::SetKey({known, event.repeat != 0, (key.mod & KMOD_SHIFT) != 0, (key.mod & KMOD_CTRL) != 0,
                   (key.mod & KMOD_ALT) != 0},
                  isDown);
}

void OnMouseButton(const SDL_MouseButtonEvent& event) {
  // The position goes first, so that Input handles the press where it happened and not where the
  // mouse was last seen.
  Input::MoveMouse(ToPixels(event.x, event.y));
  bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
  if (event.button == SDL_BUTTON_LEFT) Input::SetButton(MouseButton::Left, isDown);
  if (event.button == SDL_BUTTON_RIGHT) Input::SetButton(MouseButton::Right, isDown);
  if (event.button == SDL_BUTTON_MIDDLE) Input::SetButton(MouseButton::Middle, isDown);
}

// A finger's number is its place in the list plus one, and a lifted finger leaves a free place
// behind. With fingers 1 and 2 down, lifting the first and touching again gives 1 to the new one,
// while the other stays 2. Places aren't erased, as that would renumber the fingers behind them.
void OnFinger(const SDL_TouchFingerEvent& event) {
  // The device's ids are arbitrary; ours are the lowest free ones.
  static std::vector<SDL_FingerID> fingers;
  auto finger = std::find(fingers.begin(), fingers.end(), event.fingerId);
  if (finger == fingers.end()) {
    constexpr SDL_FingerID Free = -1;
    finger = std::find(fingers.begin(), fingers.end(), Free);
    // The search ended at the end, so this appends. The iterator has to be taken from insert, as
    // the list may have moved in memory.
    if (finger == fingers.end()) finger = fingers.insert(finger, event.fingerId);
    *finger = event.fingerId;
  }
  int number = static_cast<int>(finger - fingers.begin()) + 1;
  // SDL gives touches as fractions of the window, from the top. On 1280 x 720 pixels, (0.25, 0.25)
  // becomes (320, 540).
  Vector2 position(event.x * static_cast<float>(Screen::Width()),
                   (1 - event.y) * static_cast<float>(Screen::Height()));
  if (event.type == SDL_FINGERDOWN) return Input::Press(number, position);
  if (event.type == SDL_FINGERMOTION) return Input::MoveTo(number, position);
  *finger = -1;
  Input::Release(number, position);
}

// Asks for pixels, not for the desktop's points. An empty size, as a minimized window may have, is
// not passed on, so Screen keeps its last one.
void ReadSize() {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(open.Window, &width, &height);
  if (width > 0 && height > 0) Screen::Resized(width, height);
}

void OnWindow(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
    case SDL_WINDOWEVENT_DISPLAY_CHANGED:
      // Another display may have a different number of pixels for each point, so moving there
      // counts as a change of size. Headless, the size given to Open stands.
      if (!open.IsHeadless) ReadSize();
      break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
      // Minimizing can bring both events. The exchange lets only a real change through, so each
      // Pause(true) is matched by one Pause(false), and the first SHOWN of a new window does
      // nothing.
      if (!std::exchange(open.IsHidden, true)) FrameLoop::Pause(true);
      break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN:
      if (std::exchange(open.IsHidden, false)) FrameLoop::Pause(false);
      break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      FrameLoop::Focus(true);
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      FrameLoop::Focus(false);
      break;
    default:
      break;
  }
}

void OnEvent(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      isCloseRequested = true;
      break;
    case SDL_WINDOWEVENT:
      OnWindow(event.window);
      break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      OnKey(event.key);
      break;
    case SDL_TEXTINPUT:
      Input::Type(event.text.text);
      break;
    case SDL_TEXTEDITING:
      Input::Compose(event.edit.text);
      break;
    case SDL_MOUSEMOTION:
      Input::MoveMouse(ToPixels(event.motion.x, event.motion.y));
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      OnMouseButton(event.button);
      break;
    case SDL_MOUSEWHEEL:
      Input::TurnWheel(event.wheel.preciseY);
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      OnFinger(event.tfinger);
      break;
    default:
      break;
  }
}

// For single pictures the second highest quality is smooth everywhere; for each frame, only where that costs
// little.
enum class Purpose { Frame, Picture };

// Smoothing needs a driver with samples and a high quality level. If there were six levels, 0 to
// 5, a picture or a fast driver would need level 4, and frames on a slow one level 5.
bool IsSmoothed(Purpose purpose) {
  bool isCheap = open.IsSmoothingCheap || purpose == Purpose::Picture;
  return open.Samples > 0 && Screen::QualityLevel() >= Screen::QualityLevels - (isCheap ? 2 : 1);
}

// Draws straight into the framebuffer, or by way of the multisampled image and then the plain one.
// The target may have any format, as the resolving copy goes between two images of the same
// format.
void DrawScene(GLuint framebuffer, int width, int height, Purpose purpose) {
  if (!IsSmoothed(purpose)) return DrawList::Get().Draw(framebuffer, width, height);
  open.Smoothed.Fit(width, height, open.Samples);
  DrawList::Get().Draw(open.Smoothed.Framebuffer, width, height);
  // Smoothing and changing the pixel format takes two steps.
  open.Plain.Fit(width, height, 0);
  open.Smoothed.CopyTo(open.Plain.Framebuffer);
  // Headless frames have the plain image itself as their target; OpenGL ES doesn't allow copying
  // an image onto itself.
  if (framebuffer != open.Plain.Framebuffer) open.Plain.CopyTo(framebuffer);
}

void DrawFrame() {
  if (open.IsHidden || !open.IsWatched) return;
  if (DrawList::Get().IsEmpty()) return;  // the first picture stays until there is another
  int width = Screen::Width(), height = Screen::Height();
  if (open.IsHeadless) {
    // Has to come before its framebuffer is handed to DrawScene: until the first Fit the name is
    // 0, which means the window.
    open.Plain.Fit(width, height, 0);
    // As a window would, it waits until the last picture is done: the driver keeps all that it has yet to draw.
    glFinish();
  }
  DrawScene(open.IsHeadless ? open.Plain.Framebuffer : 0, width, height, Purpose::Frame);
  // There is no swap off screen that would send the commands to the driver.
  if (open.IsHeadless) return glFlush();
  if (int interval = Screen::VerticalSync(); interval != open.SwapInterval) {
    SDL_GL_SetSwapInterval(interval);
    open.SwapInterval = interval;
  }
  SDL_GL_SwapWindow(open.Window);
}

// The folder is made first, as the free space is asked for by its path. A failure counts as no
// room, which merely costs the cache.
bool HasRoomFor(int64_t bytes) {
  try {
    Files::MakeFolder(Files::CacheFolder());
    return Files::FreeBytes(Files::CacheFolder()) >= bytes;
  } catch (const InputOutputError&) {
    return false;
  }
}

// The driver maps a file about the shaders that it has compiled into memory. Where that has no place on the
// disk yet, and the disk is full, the next shader would end the program with a bus error.
void KeepDriverOffFullDisk() {
  // 16 << 20 is 16 MiB. The variable must be set before the driver starts, so Open calls this
  // ahead of SDL_Init.
  if (!HasRoomFor(16 << 20)) SDL_setenv("MESA_SHADER_CACHE_DISABLE", "true", 1);
}

// The disk may fill up later: the driver's file gets all its place now.
void ReserveMappedFiles() {
  std::ifstream mappings("/proc/self/maps");
  for (std::string line; std::getline(mappings, line);) {
    // The columns before the path hold no slash, so the first one starts it, and the rest of the
    // line is the path, spaces included. "rw-s" marks memory that is writable and shared, which is
    // written back to its file.
    size_t path = line.find('/');
    if (path == line.npos || line.find(" rw-s ") == line.npos) continue;
    // The colons are needed: in this namespace, open is the window's record.
    int file = ::open(line.c_str() + path, O_RDWR | O_CLOEXEC);
    struct stat status;
    if (file < 0) continue;
    // Gives disk blocks to the holes in the file and leaves its contents and size alone. Devices
    // can be mapped in the same way, hence the test for a regular file.
    if (fstat(file, &status) == 0 && S_ISREG(status.st_mode)) fallocate(file, 0, 0, status.st_size);
    ::close(file);
  }
}

// Needs a current context. Samples are capped at 4: a driver that offers 8 is used with 4, and one
// with 0 turns smoothing off.
void AskDriver() {
  GLint samples = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &samples);
  open.Samples = std::min(samples, 4);
  auto text = [](GLenum name) {
    // The answer is null when the call fails, and a string can't be made from that. An empty name
    // then counts as a fast driver.
    const GLubyte* answer = glGetString(name);
    return std::string(answer ? reinterpret_cast<const char*>(answer) : "");
  };
  // These draw on the processor: smooth frames take it more than twice as long.
  std::string renderer = text(GL_RENDERER);
  open.IsSmoothingCheap =
      renderer.find("llvmpipe") == renderer.npos && renderer.find("softpipe") == renderer.npos;
}

}  // namespace

// The order matters: the hints precede SDL_Init, the attributes precede the window, and the driver
// is asked once there is a context. A step that fails goes through Refuse, which takes down what
// exists so far and throws.
void Window::Open(const Settings& settings) {
  if (IsOpen()) throw InvalidOperation("the window is open already");
  open.IsHeadless = settings.IsHeadless;
  KeepDriverOffFullDisk();
  if (settings.IsHeadless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");  // OpenGL ES comes with EGL
  SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is a finger
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
  bool isReady = SDL_Init(SDL_INIT_VIDEO) == 0;
  if (settings.IsHeadless && !isReady) Refuse("This machine can't draw off screen");
  // SDL would quietly draw off screen.
  std::string driver = isReady ? SDL_GetCurrentVideoDriver() : "";
  if (!settings.IsHeadless && (!isReady || driver == "offscreen" || driver == "dummy")) {
    // Leaves Refuse without a reason to add, so the player reads just the sentence below.
    SDL_ClearError();
    Refuse("No display was found to open the window on; --headless runs without one");
  }

  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  // OffscreenImage has no depth either: what covers what must come from the order of drawing.
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  open.Window =
      SDL_CreateWindow(settings.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, settings.Width,
                       settings.Height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!open.Window) Refuse("The window could not be opened");
  open.Context = SDL_GL_CreateContext(open.Window);
  if (!open.Context) Refuse("No graphics driver was found that knows OpenGL ES 3");
  // Called after the context is created, when the driver has had the chance to map its files.
  ReserveMappedFiles();
  SDL_SetWindowMinimumSize(open.Window, 320, 180);
  // SDL may start with text input switched on; here it waits for StartTyping.
  SDL_StopTextInput();
  // AllowSleep does nothing while there is no window, so a choice made earlier takes effect here.
  AllowSleep(Screen::SleepTimeout() != Screen::NeverSleep);

  AskDriver();
  if (open.IsHeadless)
    Screen::Resized(settings.Width, settings.Height);
  else
    ReadSize();
}

// The context is the last thing that Open creates, so a window still being set up doesn't count as
// open.
bool Window::IsOpen() {
  return open.Context != nullptr;
}

// Also clears up after an Open that got half way, as the handles are tested one by one. The
// context goes before the window it belongs to.
void Window::Close() {
  if (open.Context) SDL_GL_DeleteContext(open.Context);
  if (open.Window) SDL_DestroyWindow(open.Window);
  open = {};
  SDL_Quit();
}

// Takes the picture by value, as it rearranges the pixels in place. It needs an open window and at
// least one pixel.
void Window::ShowAtOnce(Picture picture) {
  if (open.IsHeadless) return;
  // Read before red and blue change places below, as glClearColor wants them in their usual order.
  Color32 around = picture.Pixels.front();
  // With a window's order of colours and rows, even a driver that draws on the processor only has to copy it.
  for (Color32& pixel : picture.Pixels) std::swap(pixel.R, pixel.B);
  // Turns the rows upside down. Of five rows, 0 and 1 change places with 4 and 3, and the middle
  // one stays.
  for (int row = 0; row < picture.Height / 2; ++row) {
    Color32* lower = &picture.Pixels[static_cast<size_t>(row) * picture.Width];
    std::swap_ranges(lower, lower + picture.Width, picture.Pixels.end() - (row + 1) * picture.Width);
  }

  GLuint texture = 0, framebuffer = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, picture.Width, picture.Height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE,
               picture.Pixels.data());
  glGenFramebuffers(1, &framebuffer);
  // Binds the reading side alone, so the clear and the copy go to what is bound for drawing, in a
  // fresh context the window.
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);

  glClearColor(around.R / 255.f, around.G / 255.f, around.B / 255.f, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  // In a window of 1920 x 1080 the zoom is 1.5: a picture of 400 x 200 becomes 600 x 300, with
  // left = 660 and bottom = 390. The smaller ratio wins, so a wide window doesn't crop it.
  float zoom = std::min(Screen::Width() / 1280.f, Screen::Height() / 720.f);
  int width = static_cast<int>(picture.Width * zoom), height = static_cast<int>(picture.Height * zoom);
  int left = (Screen::Width() - width) / 2, bottom = (Screen::Height() - height) / 2;
  // The target's upper edge is given first, which turns the reversed rows the right way up again.
  glBlitFramebuffer(0, 0, picture.Width, picture.Height, left, bottom + height, left + width, bottom,
                    GL_COLOR_BUFFER_BIT, zoom == 1 ? GL_NEAREST : GL_LINEAR);
  SDL_GL_SwapWindow(open.Window);
  glDeleteFramebuffers(1, &framebuffer);
  glDeleteTextures(1, &texture);
}

void Window::Start() {
  Input::Start();
  FrameLoop::Add(FrameLoop::Stage::Draw, &DrawFrame);
}

void Window::StopDrawingFrames() {
  // DrawTo doesn't look at this flag, so pictures still work.
  open.IsWatched = false;
}

void Window::ReadEvents() {
  if (!IsOpen()) return;
  SDL_Event event;
  while (SDL_PollEvent(&event)) Guarded([&] { OnEvent(event); });
}

void Window::DrawTo(Texture* target) {
  // Takes the size that Screen has already, so opening doesn't change the layout of the scene.
  if (!IsOpen()) Open({.Width = Screen::Width(), .Height = Screen::Height(), .IsHeadless = true});
  DrawScene(target->PrepareTarget(), target->Width(), target->Height(), Purpose::Picture);
}

bool Window::IsCloseRequested() {
  return isCloseRequested;
}

bool Window::SetSize(int width, int height) {
  if (!IsOpen() || open.IsHeadless) return false;
  // The window's size counts in the desktop's points.
  int pixels = Screen::Width(), points = pixels;
  SDL_GetWindowSize(open.Window, &points, nullptr);
  // With 2560 pixels on 1280 points, 1600 x 900 pixels become 800 x 450 points. Multiplying first
  // keeps the whole-number division from losing the ratio.
  open.Width = width * points / pixels;
  open.Height = height * points / pixels;
  open.WasMaximized = false;
  // In full screen the size is just remembered; SetFullScreen(false) applies it, as WasMaximized
  // is now off.
  if (IsFullScreen()) return true;
  SDL_SetWindowSize(open.Window, open.Width, open.Height);
  // Tells Screen now instead of waiting for the event.
  ReadSize();
  return true;
}

bool Window::IsFullScreen() {
  return IsOpen() && (SDL_GetWindowFlags(open.Window) & SDL_WINDOW_FULLSCREEN);
}

void Window::SetFullScreen(bool fullScreen) {
  if (!IsOpen() || open.IsHeadless || fullScreen == IsFullScreen()) return;
  if (fullScreen) {
    // Must be read before the switch, after which SDL would report the size of the full screen.
    SDL_GetWindowSize(open.Window, &open.Width, &open.Height);
    open.WasMaximized = SDL_GetWindowFlags(open.Window) & SDL_WINDOW_MAXIMIZED;
  }
  // The desktop's own resolution: the monitor never switches.
  if (SDL_SetWindowFullscreen(open.Window, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0)
    return Console::Warning(std::string("the window can't change to full screen or back: ") + SDL_GetError());
  if (fullScreen) return;
  if (open.WasMaximized)
    SDL_MaximizeWindow(open.Window);
  else
    SDL_SetWindowSize(open.Window, open.Width, open.Height);
}

// SDL reports 0 for an unknown rate; that, a failure and a missing window all give 60.
int Window::RefreshRate() {
  SDL_DisplayMode mode;
  if (IsOpen() && SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(open.Window), &mode) == 0 &&
      mode.refresh_rate > 0)
    return mode.refresh_rate;
  return 60;
}

void Window::AllowSleep(bool allowed) {
  if (!IsOpen()) return;
  if (allowed)
    SDL_EnableScreenSaver();
  else
    SDL_DisableScreenSaver();
}

// Works before there is a window, as a hint needs no running SDL.
void Window::AllowOrientations(const std::string& names) {
  SDL_SetHint(SDL_HINT_ORIENTATIONS, names.c_str());
}

void Window::StartTyping(int left, int top, int width, int height) {
  if (!IsOpen()) return;
  SDL_Rect area{left, top, width, height};
  // Set before typing starts, so that an input method knows where to put its list of suggestions.
  SDL_SetTextInputRect(&area);
  SDL_StartTextInput();
}

void Window::StopTyping() {
  if (IsOpen()) SDL_StopTextInput();
}

}  // namespace engine
