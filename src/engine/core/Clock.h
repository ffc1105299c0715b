#pragma once

#include <cstdint>

namespace engine {

// One course of game time: that of the frames, or that of a battle.
struct GameClock {
  double Time = 0;          // seconds since its start
  float FrameTime = 0;      // seconds that the present frame, or step, takes
  float RealFrameTime = 0;  // the same, not scaled
  float Scale = 1;
  int64_t Moment = 0;  // another number in each frame and in each step

  void Advance(float realSeconds);

  // While it exists, `Clock` shows this one.
  class Shown {
   public:
    explicit Shown(GameClock& clock);
    ~Shown();

   private:
    GameClock* m_Before;
  };
  static GameClock& Present();
};

// The engine's clocks. Tests stop them and set them; everything that measures time asks here.
class Clock {
 public:
  // Seconds since the start, not scaled.
  static double RealTime();

  // --- Game time: scaled, standing still at scale 0; inside a battle, the battle's own ---
  // Seconds since the start, as of this frame.
  static double GameTime() { return GameClock::Present().Time; }
  // Seconds that this frame takes in game time, and in real time.
  static float FrameTime() { return GameClock::Present().FrameTime; }
  static float RealFrameTime() { return GameClock::Present().RealFrameTime; }
  static int FrameCount();
  static constexpr float FixedStep = 0.02f;
  // Always 1 inside a battle.
  static float TimeScale() { return GameClock::Present().Scale; }
  static void SetTimeScale(float scale);
  static GameClock& OfFrames();

  // For durations and time-outs: nanoseconds that never jump and also count while the device sleeps.
  static int64_t Monotonic();
  // The device's wall clock, which the player can set: nanoseconds since 1970 in UTC.
  static int64_t WallTime();
  // From now on the wall clock is ahead of the device's by so many hours, for whoever tries out another day.
  static void SetWallTimeAhead(int hours);

  // The frame loop starts a frame that took so long in real time.
  static void BeginFrame(float realSeconds);

  // From now on real, monotonic and wall time move only by Advance and by frames, and the game has been
  // running for an hour. For tests.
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
