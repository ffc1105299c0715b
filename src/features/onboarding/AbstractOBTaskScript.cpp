/*
 * Runs a task script as a coroutine: Execute advances the steps from OnExecute, then waits for
 * Done. Cancel and SetPaused steer it through flags that both loops read again after each wait.
 */
#include "features/onboarding/AbstractOBTaskScript.h"

namespace game {

engine::Routine AbstractOBTaskScript::Execute() {
  // The destructor clears the flags on each way out, also when the coroutine is destroyed halfway.
  struct Run {
    AbstractOBTaskScript& Script;
    explicit Run(AbstractOBTaskScript& script) : Script(script) { Script.m_IsRunning = true; }
    ~Run() { Script.m_IsRunning = Script.m_IsCancelled = false; }
  } run(*this);
  engine::Routine steps = OnExecute();
  // A paused one goes on waiting for what it waited for.
  while (!m_IsCancelled && (m_IsPaused || steps.Advance())) co_await steps.Current();
  while (!m_IsCancelled && (m_IsPaused || !Done)) co_await engine::NextFrame();
}

void AbstractOBTaskScript::Cancel() {
  Done = true;
  // A script that isn't running gets no cancel flag, which would end its next run at once.
  m_IsCancelled = m_IsRunning;
}

void AbstractOBTaskScript::SetPaused(bool isPaused) {
  m_IsPaused = isPaused;
  OnPaused(isPaused);
}

}  // namespace game
