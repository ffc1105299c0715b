#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
  int FingerId = 0;     // 0 is the mouse while its left button is down; fingers count from 1
  Vector2 Position{0};  // pixels from the lower left of the screen
  TouchPhase Phase = TouchPhase::Began;
  bool HasMoved = false;  // in this frame

  bool IsOver() const { return Phase == TouchPhase::Ended || Phase == TouchPhase::Cancelled; }
};

enum class MouseButton { Left, Right, Middle };

// Letters and digits are their capital character: Key('A').
enum class Key : int {
  None = 0,
  Backspace = 8,
  Tab = 9,
  Return = 13,
  Escape = 27,  // also a device's back key
  Space = 32,
  Delete = 127,
  Up = 256,
  Down,
  Left,
  Right,
  Home,
  End,
  PageUp,
  PageDown,
  Insert,
  Shift,
  Control,
  Alt,
  F1 = 282,
  F12 = 293,
};

struct KeyPress {
  engine::Key Key = Key::None;
  bool IsRepeat = false;
  bool WithShift = false, WithControl = false, WithAlt = false;
};

// What the player's devices did since the last frame, as they told it. Widgets get it from the ui folder.
class Input {
 public:
  // Fingers and the mouse's left button, in the order in which they went down. One that went down and up
  // within one frame is shown for two.
  static const std::vector<Touch>& Touches();

  static Vector2 MousePosition();
  static Vector2 MouseMovement();
  static float Wheel();  // positive away from the player, 1 for each notch
  static bool IsDown(MouseButton button);
  static bool WentDown(MouseButton button);
  static bool WentUp(MouseButton button);

  static bool IsDown(Key key);
  static bool WentDown(Key key);
  // For who has acted on a key: nobody else sees it go down in this frame.
  static void Swallow(Key key);
  // In order, with the repeats of a key that is held.
  static const std::vector<KeyPress>& KeyPresses();
  // Typed since the last frame, in UTF-8; and what an input method is still composing.
  static const std::string& TypedText();
  static const std::string& Composition();
  // While a text is edited: shows the screen keyboard and where the input method may open its list.
  static void StartTyping(const Rect& screenArea);
  static void StopTyping();

  // What devices and tests report. It shows from the next frame on.
  static void Press(int finger, Vector2 position);
  static void MoveTo(int finger, Vector2 position);
  static void Release(int finger, Vector2 position);
  static void Cancel(int finger);
  static void MoveMouse(Vector2 position);
  static void SetButton(MouseButton button, bool isDown);
  static void TurnWheel(float notches);
  static void SetKey(KeyPress press, bool isDown);
  static void Type(const std::string& text);
  static void Compose(const std::string& text);

  // Adds the reading of the devices to the frames, once. Whoever reads the input calls it first.
  static void Start();
};

}  // namespace engine
