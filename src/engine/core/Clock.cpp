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
};
State state;

// Set while a test holds the clocks; the timer thread reads them too.
std::atomic<bool> isStopped = false;
std::atomic<int64_t> stoppedMonotonic = 0, stoppedWall = 0;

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
  return isStopped ? stoppedMonotonic.load() : Read(CLOCK_BOOTTIME);
}
int64_t Clock::WallTime() {
  return isStopped ? stoppedWall.load() : Read(CLOCK_REALTIME);
}

void Clock::BeginFrame(float realSeconds) {
  ++state.FrameCount;
  state.RealFrameTime = realSeconds;
  state.FrameTime = realSeconds * state.TimeScale;
  state.GameTime += state.FrameTime;
}

void Clock::StopForTest() {
  state = State();
  stoppedMonotonic = state.Start;
  stoppedWall = 1'700'000'000LL * 1'000'000'000LL;
  isStopped = true;
}

void Clock::AdvanceForTest(double seconds) {
  auto nanoseconds = static_cast<int64_t>(seconds * 1e9);
  stoppedMonotonic += nanoseconds;
  stoppedWall += nanoseconds;
}

void Clock::SetWallTimeForTest(int64_t nanosecondsSince1970) {
  stoppedWall = nanosecondsSince1970;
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
