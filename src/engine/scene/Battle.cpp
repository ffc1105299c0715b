/*
 * Runs a battle in steps of equal length on a timeline of its own. RunDueSteps turns the time of
 * frames into a number of steps; each Step moves the clock, then runs the waiting commands, the
 * timeline, the handlers and the routines at the end of the frame. Show runs the late pass for
 * followers with the battle's time.
 */
#include "engine/scene/Battle.h"

#include "engine/core/Console.h"
#include "engine/scene/SceneRuntime.h"

namespace engine {

namespace {

Ref<Battle> current;

Timeline& Steps() {
  return SceneRuntime::Get().Steps;
}

}  // namespace

Battle* Battle::Create(uint64_t seed, SceneObject* parent) {
  if (IsInside()) throw InvalidOperation("a battle can't begin inside another one");
  if (current) DestroyNow(current->Host());
  SceneRuntime::Get().EndPending(Steps());
  Steps().Restart();
  SceneObject* field = SceneObject::Create("Battle", parent);
  field->m_IsInBattle = true;
  current = field->Add<Battle>();
  current->m_Random = engine::Random(seed);
  return current;
}

Battle* Battle::Current() {
  return current;
}

double Battle::Time() {
  return current ? Steps().Clock.Time : Clock::GameTime();
}

engine::Random& Battle::Random() {
  return current ? current->m_Random : engine::Random::Shared();
}

bool Battle::IsInside() {
  // Compares addresses: the battle's clock is the present one only while Step shows it.
  return &GameClock::Present() == &Steps().Clock;
}

Event<>& Battle::OnStepped() {
  return SceneRuntime::Get().BattleStepped;
}

void Battle::Step() {
  if (IsInside()) throw InvalidOperation("a step of a battle can't contain another one");
  auto& runtime = SceneRuntime::Get();
  // A command or handler may destroy the battle, which must last until the step is over.
  Pin<Battle> keep = this;
  ++m_StepCount;
  Steps().Clock.Advance(StepTime);
  GameClock::Shown inside(Steps().Clock);
  runtime.EndPending(Steps());  // what was destroyed since the last step
  // The list is emptied first, so a command given during the step waits for the next one.
  for (const auto& command : std::exchange(m_Commands, {})) Guarded(command);
  Steps().Advance();
  for (const auto& handler : OnStepped().Handlers()) Guarded([&] { handler(); });
  Steps().Routines.AdvanceEndOfFrame();
  runtime.EndPending(Steps());
  runtime.FreeEnded(Steps());
}

void Battle::RunDueSteps() {
  m_Shown = 0;
  m_Due = IsPlaying && IsOn() ? m_Due + Clock::FrameTime() : 0;
  Pin<Battle> keep = this;
  // Rounded, so that a frame rate into which the steps fit always gets the same number of them.
  for (auto steps = std::lround(m_Due / StepTime); steps > 0 && IsPlaying && IsOn(); --steps) {
    // May fall below zero: 2.6 steps due are rounded to 3, and the missing 0.4 is carried into the
    // next frame.
    m_Due -= StepTime;
    m_Shown += StepTime;
    Step();
  }
}

void Battle::Show() {
  GameClock clock = Clock::OfFrames();
  clock.Time = Time();
  clock.FrameTime = m_Shown;
  GameClock::Shown shown(clock);
  Steps().RunLate(LatePass::Followers);
}

}  // namespace engine
