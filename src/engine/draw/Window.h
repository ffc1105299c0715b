#pragma once

#include <string>

namespace engine {

struct Picture;
class Texture;

// The program's window with its graphics context. It is opened once. The game talks to Screen.
class Window {
 public:
  struct Settings {
    std::string Title;
    int Width = 1280, Height = 720;
    bool IsHeadless = false;  // draws off screen, without a display
  };
  // Without a display or a graphics driver this throws an EngineException that can be shown to the player.
  static void Open(const Settings& settings);
  static bool IsOpen();
  static void Close();

  // Shows a picture in the middle, before there are any frames. It comes at once: the driver has no shader to
  // compile for it. It grows with the window, and has its own size in one of 1280 x 720; the colour of its
  // corner fills the rest.
  static void ShowAtOnce(Picture picture);

  // Adds the drawing of the scene to the frames.
  static void Start();
  // Only pictures that are asked for are drawn from now on: for a tour, which nobody watches.
  static void StopDrawingFrames();
  // Passes on what the player did: to Input, Screen and the components. Part of the input stage.
  static void ReadEvents();
  // The scene as it stands. Opens a headless window when there is none.
  static void DrawTo(Texture* target);

  // The player has closed the window.
  static bool IsCloseRequested();

  // False when there is no window to resize.
  static bool SetSize(int width, int height);
  static bool IsFullScreen();
  static void SetFullScreen(bool fullScreen);
  static int RefreshRate();
  static void AllowSleep(bool allowed);
  static void AllowOrientations(const std::string& names);  // "LandscapeLeft LandscapeRight"
  static void StartTyping(int left, int top, int width, int height);
  static void StopTyping();
};

}  // namespace engine
