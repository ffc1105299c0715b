#pragma once

#include "engine/scene/Component.h"

namespace game {

// What can be interrupted while it has the glass pane: see GlassPaneManager.
class IPausable : public engine::Counted {
 public:
  virtual bool Finished() const = 0;
  virtual void SetPaused(bool isPaused) = 0;
  // One that isn't keeps the pane, and whatever comes waits below it.
  virtual bool IsInterruptable() const { return true; }
};

// A script that guides the player, or leads him from one screen to another. A class names its steps:
//   engine::Routine OnExecute() override { co_await GlassPaneManager::ShowOnScreenText("Hint/Tower"); }
// PushPopScriptRunner runs it.
class AbstractOBTaskScript : public IPausable {
 public:
  // Over when its steps are, it is done, and nobody has paused it.
  engine::Routine Execute();
  // Ends it at its next step. One that isn't running is only marked as done.
  void Cancel();

  bool Paused() const { return m_IsPaused; }
  void SetPaused(bool isPaused) override;
  bool Finished() const override { return Done; }

 protected:
  virtual engine::Routine OnExecute() = 0;
  virtual void OnPaused(bool) {}

  // Whether a battle is being fought.
  static bool BattleRunning();
  // Whether the screen on which the script began is going.
  static bool ShouldBreak();
  // Lets the player touch a unit in front of the blocked pane. The unit itself is told when it shall act.
  enum class UnitActs { No, Yes };
  static bool HoistUnit(engine::SceneObject* unitView, UnitActs acts,
                        engine::Callback<void(engine::SceneObject*)> onClick = nullptr);

  // A script that waits for more than its own steps clears it meanwhile.
  bool Done = true;

 private:
  bool m_IsRunning = false, m_IsCancelled = false, m_IsPaused = false;
};

}  // namespace game
