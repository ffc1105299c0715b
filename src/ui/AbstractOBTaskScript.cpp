/*
 * Runs a guiding script step by step, and lets others pause or cancel it between steps. Execute
 * drives the routine from OnExecute and then waits until Done is set and the pause is over. Cancel
 * and SetPaused only set flags, which Execute reads each time it wakes.
 */
#include "ui/AbstractOBTaskScript.h"

#include "battle/sim/driver/StageManager.h"
#include "engine/scene/Template.h"
#include "ui/GameStateManager.h"
#include "ui/GlassPaneManager.h"

namespace game {

engine::Routine AbstractOBTaskScript::Execute() {
  struct Run {
    engine::Pin<AbstractOBTaskScript> Script;  // whoever runs it may be gone first
    explicit Run(AbstractOBTaskScript* script) : Script(script) { Script->m_IsRunning = true; }
    ~Run() { Script->m_IsRunning = Script->m_IsCancelled = false; }
  } run(this);
  // Declared after run, so it is destroyed first: the steps may use the script, which run still
  // pins.
  engine::Routine steps = OnExecute();
  // A paused one goes on waiting for what it waited for.
  while (!m_IsCancelled && (m_IsPaused || steps.Advance())) co_await steps.Current();
  while (!m_IsCancelled && (m_IsPaused || !Done)) co_await engine::NextFrame();
}

void AbstractOBTaskScript::Cancel() {
  Done = true;
  // Set only during a run, whose end clears it. Left set on an idle script, it would end the next
  // run before its first step.
  m_IsCancelled = m_IsRunning;
}

void AbstractOBTaskScript::SetPaused(bool isPaused) {
  m_IsPaused = isPaused;
  OnPaused(isPaused);
}

bool AbstractOBTaskScript::BattleRunning() {
  const BattleInstance* battle = StageManager::FindBattle();
  return battle && battle->IsRunning;
}

bool AbstractOBTaskScript::ShouldBreak() {
  return GameStateManager::Transitioning();
}

bool AbstractOBTaskScript::HoistUnit(engine::SceneObject* unitView, UnitActs acts,
                                     engine::Callback<void(engine::SceneObject*)> onClick) {
  return GlassPaneManager::Instance()->HoistClickableWorldObject(
      unitView, {unitView, [unitView, acts, onClick](engine::SceneObject* copy) {
                   if (acts == UnitActs::Yes) engine::SendMessageToTree(unitView, "OnClick");
                   if (onClick) onClick(copy);
                 }});
}

}  // namespace game
