#pragma once

#include "ui/AbstractOBTaskScript.h"

namespace game {

// Runs a script as a state of the glass pane, so that scripts don't disturb each other:
//   StartRoutine(PushPopScriptRunner::Execute(engine::Make<EnterGateScript>(gate)));
class PushPopScriptRunner {
 public:
  static engine::Routine Execute(engine::Pin<AbstractOBTaskScript> script);
};

}  // namespace game
