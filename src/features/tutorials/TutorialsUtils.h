#pragma once

#include "engine/core/EnumTable.h"
#include "engine/core/Event.h"

namespace game {

// When tutorials look whether they can begin. At the login all of them do.
ENUM(ETutorialsTriggerTiming, INVALID, EnterBattle, SwitchState, HudEnable, DialogClose, HudFunctionUnlcok,
     Login = 255);

class TutorialsUtils {
 public:
  // The triggers of tutorials listen here; steps that wait for the server listen to PlayerNews::Applied.
  static engine::Event<ETutorialsTriggerTiming>& CheckTrigger();
  static void BroadcastCheckTutorialsTrigger(ETutorialsTriggerTiming timing) { CheckTrigger()(timing); }
};

}  // namespace game
