/*
 * Keeps game time, which moves once per frame by a scaled step, and real time, which is read from
 * the system or, while a test holds it, from stored numbers. Readers of game time follow one
 * pointer, so a battle can put its own clock in place of the frames' clock for a while.
 * Stopwatches build on the monotonic reading.
 */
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
  GameClock Frames;
  int FrameCount = 0;
};
State state;
GameClock* shown = &state.Frames;

// Set while a test holds the clocks; the timer thread reads them too.
std::atomic<bool> isStopped = false;
std::atomic<int64_t> stoppedMonotonic = 0, stoppedWall = 0;

std::atomic<int64_t> ahead = 0;  // of the device's wall clock

}  // namespace

// --- Game time ---

void GameClock::Advance(float realSeconds) {
  // Shared by all clocks, so a battle's step and a frame do not get the same number.
  static int64_t lastMoment = 0;
  Moment = ++lastMoment;
  RealFrameTime = realSeconds;
  FrameTime = realSeconds * Scale;
  Time += FrameTime;
}

GameClock& GameClock::Present() {
  return *shown;
}

// Remembers the clock it displaced, so nested ones must end in reverse order.
GameClock::Shown::Shown(GameClock& clock) : m_Before(std::exchange(shown, &clock)) {}
GameClock::Shown::~Shown() {
  shown = m_Before;
}

GameClock& Clock::OfFrames() {
  return state.Frames;
}

void Clock::SetTimeScale(float scale) {
  // NaN fails the comparison too and becomes 0.
  state.Frames.Scale = scale > 0 ? scale : 0;
}

int Clock::FrameCount() {
  return state.FrameCount;
}

void Clock::BeginFrame(float realSeconds) {
  ++state.FrameCount;
  state.Frames.Advance(realSeconds);
}

// --- Real time ---

double Clock::RealTime() {
  return static_cast<double>(Monotonic() - state.Start) * 1e-9;
}

int64_t Clock::Monotonic() {
  return isStopped ? stoppedMonotonic.load() : Read(CLOCK_BOOTTIME);
}
int64_t Clock::WallTime() {
  return isStopped ? stoppedWall.load() : Read(CLOCK_REALTIME) + ahead;
}
void Clock::SetWallTimeAhead(int hours) {
  ahead = hours * 3600 * 1'000'000'000LL;
}

void Clock::StopForTest() {
  state = State();
  state.Frames.Time = 3600;
  stoppedMonotonic = state.Start;
  stoppedWall = 1'700'000'000LL * 1'000'000'000LL;
  // Set last, so that another thread that sees it finds both stopped times filled in.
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
  // Divided after adding, so remainders are kept: two spans of 50 ns make one tick.
  return (m_Elapsed + (m_Started < 0 ? 0 : Clock::Monotonic() - m_Started)) / 100;
}

}  // namespace engine
