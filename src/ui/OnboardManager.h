#pragma once

#include "foundation/Singleton.h"
#include "ui/AbstractOBTaskScript.h"

namespace game {

// Knows whether a script leads the player at the moment. Without it no script runs, and no screen changes.
class OnboardManager final : public Singleton<OnboardManager> {
 public:
  bool OnboardingRunning = false;
};

// Runs a script as a state of the glass pane, so that scripts don't disturb each other:
//   StartRoutine(PushPopScriptRunner::Execute(engine::Make<EnterGateScript>(gate)));
class PushPopScriptRunner {
 public:
  static engine::Routine Execute(engine::Pin<AbstractOBTaskScript> script);
};

}  // namespace game
