#pragma once

#include <cstdint>

namespace engine {

// The engine's clocks. Tests stop them and set them; everything that measures time asks here.
class Clock {
 public:
  // Seconds since the start, not scaled.
  static double RealTime();
  // Seconds of game time, as of this frame: scaled, standing still at scale 0.
  static float GameTime();
  static double ExactGameTime();
  // Seconds that this frame takes in game time, and in real time.
  static float FrameTime();
  static float RealFrameTime();
  static int FrameCount();

  static float TimeScale();
  static void SetTimeScale(float scale);
  static constexpr float FixedStep = 0.02f;

  // For durations and time-outs: nanoseconds that never jump and also count while the device sleeps.
  static int64_t Monotonic();
  // The device's wall clock, which the player can set: nanoseconds since 1970 in UTC.
  static int64_t WallTime();

  // The frame loop starts a frame that took so long in real time.
  static void BeginFrame(float realSeconds);

  // From now on real, monotonic and wall time move only by Advance and by frames. For tests.
  static void StopForTest();
  static void AdvanceForTest(double seconds);
  static void SetWallTimeForTest(int64_t nanosecondsSince1970);
};

// Measures how long something takes, in real time.
class Stopwatch {
 public:
  static Stopwatch StartNew();
  void Start();
  void Stop();
  void Reset();
  void Restart();
  bool IsRunning() const { return m_Started >= 0; }
  // Ticks of 100 ns.
  int64_t ElapsedTicks() const;
  int64_t ElapsedMilliseconds() const { return ElapsedTicks() / 10000; }

 private:
  int64_t m_Elapsed = 0;   // nanoseconds of the ended spans
  int64_t m_Started = -1;  // when the present span began, or -1
};

}  // namespace engine
