#include "engine/core/Clock.h"

#include <ctime>

namespace engine {

namespace {

int64_t Read(clockid_t clock) {
  timespec time;
  clock_gettime(clock, &time);
  return time.tv_sec * 1'000'000'000LL + time.tv_nsec;
}

struct State {
  int64_t Start = Read(CLOCK_BOOTTIME);
  double GameTime = 0;
  float FrameTime = 0, RealFrameTime = 0, TimeScale = 1;
  int FrameCount = 0;
  // Set while a test holds the clocks.
  bool IsStopped = false;
  int64_t StoppedMonotonic = 0, StoppedWall = 0;
};
State state;

}  // namespace

double Clock::RealTime() {
  return static_cast<double>(Monotonic() - state.Start) * 1e-9;
}
float Clock::GameTime() {
  return static_cast<float>(state.GameTime);
}
double Clock::ExactGameTime() {
  return state.GameTime;
}
float Clock::FrameTime() {
  return state.FrameTime;
}
float Clock::RealFrameTime() {
  return state.RealFrameTime;
}
int Clock::FrameCount() {
  return state.FrameCount;
}
float Clock::TimeScale() {
  return state.TimeScale;
}
void Clock::SetTimeScale(float scale) {
  state.TimeScale = scale > 0 ? scale : 0;
}

int64_t Clock::Monotonic() {
  return state.IsStopped ? state.StoppedMonotonic : Read(CLOCK_BOOTTIME);
}
int64_t Clock::WallTime() {
  return state.IsStopped ? state.StoppedWall : Read(CLOCK_REALTIME);
}

void Clock::BeginFrame(float realSeconds) {
  ++state.FrameCount;
  state.RealFrameTime = realSeconds;
  state.FrameTime = realSeconds * state.TimeScale;
  state.GameTime += state.FrameTime;
}

void Clock::StopForTest() {
  state = State();
  state.IsStopped = true;
  state.StoppedMonotonic = state.Start;
  state.StoppedWall = 1'700'000'000LL * 1'000'000'000LL;
}

void Clock::AdvanceForTest(double seconds) {
  auto nanoseconds = static_cast<int64_t>(seconds * 1e9);
  state.StoppedMonotonic += nanoseconds;
  state.StoppedWall += nanoseconds;
}

void Clock::SetWallTimeForTest(int64_t nanosecondsSince1970) {
  state.StoppedWall = nanosecondsSince1970;
}

Stopwatch Stopwatch::StartNew() {
  Stopwatch watch;
  watch.Start();
  return watch;
}

void Stopwatch::Start() {
  if (m_Started < 0) m_Started = Clock::Monotonic();
}

void Stopwatch::Stop() {
  if (m_Started < 0) return;
  m_Elapsed += Clock::Monotonic() - m_Started;
  m_Started = -1;
}

void Stopwatch::Reset() {
  *this = Stopwatch();
}

void Stopwatch::Restart() {
  Reset();
  Start();
}

int64_t Stopwatch::ElapsedTicks() const {
  return (m_Elapsed + (m_Started < 0 ? 0 : Clock::Monotonic() - m_Started)) / 100;
}

}  // namespace engine
