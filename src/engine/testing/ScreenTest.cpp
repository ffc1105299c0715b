/*
 * Plays touches and keys into the engine's input, on top of the interface that the constructor
 * starts. Every act runs a frame after it, so its effects can be checked as soon as the call
 * returns. m_Fingers remembers where each finger was last, because a release is reported with a
 * position.
 */
#include "engine/testing/ScreenTest.h"

#include "engine/ui/Start.h"
#include "engine/ui/UICamera.h"
#include "engine/ui/Widget.h"

namespace engine {

ScreenTest::ScreenTest() {
  Input::Start();
  ui::Start();
}

Vector2 ScreenTest::OnScreen(const SceneObject* object) {
  Vector3 place = object->Position();
  // A widget's position need not be its middle, so its bounds decide where it is touched.
  if (auto* widget = object->Find<ui::Widget>()) place = widget->BoundsIn(nullptr).Center;
  ui::UICamera* camera = ui::UICamera::Main();
  if (!camera) throw InvalidOperation("there is no camera for touches");
  return camera->Camera()->WorldToScreen(place);
}

void ScreenTest::Click(Vector2 position) {
  Press(position);
  Release();
}

void ScreenTest::Press(Vector2 position, int finger) {
  m_Fingers[finger] = position;
  Input::Press(finger, position);
  Frame();
}

void ScreenTest::MoveTo(Vector2 position, int finger) {
  m_Fingers[finger] = position;
  Input::MoveTo(finger, position);
  Frame();
}

void ScreenTest::Release(int finger) {
  Input::Release(finger, m_Fingers[finger]);
  Frame();
}

void ScreenTest::Drag(Vector2 from, Vector2 to, int frames) {
  Press(from);
  // The last step lands exactly on the target: from 0 to 100 in 10 frames goes 10, 20, up to 100.
  // Press and release add a frame each.
  for (int i = 1; i <= frames; ++i) MoveTo(glm::mix(from, to, static_cast<float>(i) / frames));
  Release();
}

void ScreenTest::Type(const std::string& text) {
  Input::Type(text);
  Frame();
}

void ScreenTest::PressKey(KeyPress press) {
  Input::SetKey(press, true);
  Frame();
  Input::SetKey(press, false);
  Frame();
}

}  // namespace engine
