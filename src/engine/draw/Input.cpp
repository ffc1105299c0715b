/*
 * Turns what devices report into a state that holds still for a whole frame. The reporting methods
 * queue callbacks; BeginFrame, run in the loop's input stage, clears what belonged to the last
 * frame and then runs the queue in order until one callback answers false. That one stays at the
 * front and holds back all behind it until the next frame, which keeps their order. The readers
 * return the shared state as it stands.
 */
#include "engine/draw/Input.h"

#include <deque>

#include "engine/core/Callback.h"
#include "engine/core/Static.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Window.h"
#include "engine/scene/FrameLoop.h"

namespace engine {

namespace {

constexpr int MouseFinger = 0;

struct Button {
  bool IsDown = false, WentDown = false, WentUp = false;
};

struct State {
  bool IsStarted = false;
  // What was reported and not shown yet. Each answers false when it has to wait for the next frame.
  std::deque<Callback<bool()>> Reports;

  std::vector<Touch> Touches;
  Vector2 MousePosition{0}, MouseMovement{0};
  float Wheel = 0;
  Button Buttons[3];
  std::set<Key> KeysDown;
  std::vector<KeyPress> KeyPresses;
  std::string TypedText, Composition;
};
Static<State> input;

Touch* FindTouch(int finger) {
  for (Touch& touch : input->Touches)
    if (touch.FingerId == finger) return &touch;
  return nullptr;
}

void Report(Callback<bool()> report) {
  input->Reports.push_back(std::move(report));
}

bool ShowPress(int finger, Vector2 position) {
  Touch* present = FindTouch(finger);
  // A finger that ended in this frame still has its entry, so a new press waits until BeginFrame
  // has removed it. A press of a finger that is already down changes nothing.
  if (present && present->IsOver()) return false;
  if (!present) input->Touches.push_back({finger, position, TouchPhase::Began});
  return true;
}

void ShowMove(int finger, Vector2 position) {
  Touch* touch = FindTouch(finger);
  // Without a touch there is nothing to move, as when the mouse moves with its left button up.
  if (!touch || touch->IsOver() || touch->Position == position) return;
  touch->Position = position;
  touch->HasMoved = true;
  // Began stays, or a touch that moves in its first frame would never be seen as new; HasMoved
  // tells of the movement.
  if (touch->Phase == TouchPhase::Stationary) touch->Phase = TouchPhase::Moved;
}

bool ShowEnd(int finger, TouchPhase phase) {
  Touch* touch = FindTouch(finger);
  if (!touch) return true;
  // The beginning has to be seen first: down and up reported together show as Began in one frame
  // and Ended in the next.
  if (touch->Phase == TouchPhase::Began) return false;
  touch->Phase = phase;
  return true;
}

bool ShowButton(MouseButton which, bool isDown) {
  Button& button = input->Buttons[static_cast<int>(which)];
  if (button.IsDown == isDown) return true;
  // Each button changes once a frame, so down, up, down take three frames. By the time the button
  // comes up, the touch it made is past Began, and ShowEnd need not wait.
  if (button.WentDown || button.WentUp) return false;
  if (which == MouseButton::Left) {
    if (isDown)
      ShowPress(MouseFinger, input->MousePosition);
    else
      ShowEnd(MouseFinger, TouchPhase::Ended);
  }
  button.IsDown = isDown;
  (isDown ? button.WentDown : button.WentUp) = true;
  return true;
}

void BeginFrame() {
  Window::ReadEvents();
  // Must come before the loop below, which would turn ended touches into stationary ones that
  // never go away.
  std::erase_if(input->Touches, [](const Touch& touch) { return touch.IsOver(); });
  for (Touch& touch : input->Touches) {
    touch.Phase = TouchPhase::Stationary;
    touch.HasMoved = false;
  }
  for (Button& button : input->Buttons) button.WentDown = button.WentUp = false;
  input->MouseMovement = Vector2(0);
  input->Wheel = 0;
  // KeysDown and Composition are not cleared, as they last until a report changes them.
  input->KeyPresses.clear();
  input->TypedText.clear();
  while (!input->Reports.empty() && input->Reports.front()()) input->Reports.pop_front();
}

}  // namespace

void Input::Start() {
  // A second BeginFrame in the same frame would wipe what the first had just shown.
  if (std::exchange(input->IsStarted, true)) return;
  FrameLoop::Add(FrameLoop::Stage::Input, &BeginFrame);
}

// --- Reading ---

const std::vector<Touch>& Input::Touches() {
  return input->Touches;
}
Vector2 Input::MousePosition() {
  return input->MousePosition;
}
Vector2 Input::MouseMovement() {
  return input->MouseMovement;
}
float Input::Wheel() {
  return input->Wheel;
}
bool Input::IsDown(MouseButton button) {
  return input->Buttons[static_cast<int>(button)].IsDown;
}
bool Input::WentDown(MouseButton button) {
  return input->Buttons[static_cast<int>(button)].WentDown;
}
bool Input::WentUp(MouseButton button) {
  return input->Buttons[static_cast<int>(button)].WentUp;
}
bool Input::IsDown(Key key) {
  return input->KeysDown.contains(key);
}

bool Input::WentDown(Key key) {
  // Looks at the presses, not at KeysDown, so a swallowed key no longer counts here while IsDown
  // still holds.
  return std::any_of(input->KeyPresses.begin(), input->KeyPresses.end(),
                     [key](const KeyPress& press) { return press.Key == key && !press.IsRepeat; });
}

void Input::Swallow(Key key) {
  std::erase_if(input->KeyPresses, [key](const KeyPress& press) { return press.Key == key; });
}

const std::vector<KeyPress>& Input::KeyPresses() {
  return input->KeyPresses;
}
const std::string& Input::TypedText() {
  return input->TypedText;
}
const std::string& Input::Composition() {
  return input->Composition;
}

void Input::StartTyping(const Rect& screenArea) {
  // Turned to count from the upper edge: with a screen height of 720 and a top at 100, it is 620.
  Window::StartTyping(static_cast<int>(screenArea.X), Screen::Height() - static_cast<int>(screenArea.Top()),
                      static_cast<int>(screenArea.Width), static_cast<int>(screenArea.Height));
}

void Input::StopTyping() {
  Window::StopTyping();
}

// --- Reporting ---

void Input::Press(int finger, Vector2 position) {
  Report([=] { return ShowPress(finger, position); });
}

void Input::MoveTo(int finger, Vector2 position) {
  Report([=] {
    ShowMove(finger, position);
    return true;
  });
}

void Input::Release(int finger, Vector2 position) {
  Report([=] {
    // Runs again if the end has to wait, but the touch is at this position by then, so nothing
    // changes.
    ShowMove(finger, position);
    return ShowEnd(finger, TouchPhase::Ended);
  });
}

void Input::Cancel(int finger) {
  Report([=] { return ShowEnd(finger, TouchPhase::Cancelled); });
}

void Input::MoveMouse(Vector2 position) {
  Report([=] {
    // Added up before the position is replaced: moves from 10 to 15 and back to 12 in one frame
    // give 2.
    input->MouseMovement += position - input->MousePosition;
    input->MousePosition = position;
    ShowMove(MouseFinger, position);
    return true;
  });
}

void Input::SetButton(MouseButton button, bool isDown) {
  Report([=] { return ShowButton(button, isDown); });
}

void Input::TurnWheel(float notches) {
  Report([=] {
    input->Wheel += notches;
    return true;
  });
}

void Input::SetKey(KeyPress press, bool isDown) {
  Report([=] {
    if (isDown) {
      input->KeysDown.insert(press.Key);
      // Repeats get an entry too, though the key is already in KeysDown.
      input->KeyPresses.push_back(press);
    } else {
      input->KeysDown.erase(press.Key);
    }
    return true;
  });
}

void Input::Type(const std::string& text) {
  Report({Nobody, [=] {
            input->TypedText += text;
            // The finished text takes the place of what was being composed.
            input->Composition.clear();
            return true;
          }});
}

void Input::Compose(const std::string& text) {
  Report({Nobody, [=] {
            input->Composition = text;
            return true;
          }});
}

}  // namespace engine
