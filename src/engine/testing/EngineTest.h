#pragma once

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Math.h"
#include "engine/device/MainThreadQueue.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/World.h"

namespace engine {

// A test that plays: an engine without a display, whose frames and clocks move only when the test says so.
// An error in the console, or an exception that a guard caught, fails the test unless it was announced.
class EngineTest : public testing::Test {
 protected:
  EngineTest();
  ~EngineTest() override;

  // Runs frames of 1/60 s, or of another length. The clocks advance with them.
  void Frame(float seconds = 1 / 60.f);
  void Frames(int count, float seconds = 1 / 60.f);
  void RunSeconds(float seconds);
  // False when the condition has not become true within so many frames.
  template <class Condition>
  bool RunUntil(Condition condition, int maxFrames = 600) {
    for (int frame = 0; frame < maxFrames; ++frame) {
      if (condition()) return true;
      Frame();
    }
    return condition();
  }

  // For what other threads and programs do: frames run at the pace of the wall clock until the condition is
  // true. False when that takes more than so many seconds.
  template <class Condition>
  bool WaitUntil(Condition condition, double atMost = 10) {
    using Seconds = std::chrono::duration<double>;
    auto start = std::chrono::steady_clock::now();
    for (double passed = 0; !condition();) {
      if (passed > atMost) return false;
      MainThreadQueue::Wait(0.0005);
      double now = Seconds(std::chrono::steady_clock::now() - start).count();
      Frame(static_cast<float>(now - passed));
      passed = now;
    }
    return true;
  }

  // The next error or exception in the console that contains the text is expected, and must come.
  void ExpectError(std::string text);
  // For tests that take away what the program needs: they ask whether it goes on, whatever it complains of.
  void AllowErrors() { m_AreErrorsAllowed = true; }

  // The colour of the scene as it stands, counted from the lower left of the screen. The first question in a
  // test program starts OpenGL, which takes a moment.
  Color32 Pixel(int x, int y);

  // A folder of this test's own, empty at its start and gone at its end. The player's files are there too.
  std::string TestFolder();

 private:
  void OnConsole(const std::string& message, const std::string& stack, LogType type);
  bool IsExpected(const std::string& message);
  std::vector<std::string>::iterator FindExpected(const std::string& message);

  std::mutex m_Lock;
  std::vector<std::string> m_ExpectedErrors;
  bool m_AreErrorsAllowed = false;
  std::string m_Folder;
};

}  // namespace engine
