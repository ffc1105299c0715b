#pragma once

#include "engine/draw/Input.h"
#include "engine/testing/EngineTest.h"

namespace engine {

// A test that plays on the screen: it touches and types as the player's devices do. Nothing is drawn.
class ScreenTest : public EngineTest {
 protected:
  ScreenTest();

  // Where the middle of an object's widget lies, or the object itself: pixels from the lower left.
  static Vector2 OnScreen(const SceneObject* object);

  // Each takes the frames that it needs.
  void Click(const SceneObject* object) { Click(OnScreen(object)); }
  void Click(Vector2 position);
  void Press(Vector2 position, int finger = 0);
  void MoveTo(Vector2 position, int finger = 0);
  void Release(int finger = 0);
  // With one finger, in so many frames.
  void Drag(Vector2 from, Vector2 to, int frames = 10);
  void Type(const std::string& text);
  void PressKey(Key key) { PressKey(KeyPress{key}); }
  void PressKey(KeyPress press);

 private:
  std::map<int, Vector2> m_Fingers;
};

}  // namespace engine
