#pragma once

#include <string>

#include "engine/core/EnumTable.h"
#include "engine/core/Event.h"

namespace game {

// When tutorials look whether they can begin. At the login all of them do.
ENUM(ETutorialsTriggerTiming, INVALID, EnterBattle, SwitchState, HudEnable, DialogClose, HudFunctionUnlcok,
     Login = 255);

class TutorialsUtils {
 public:
  // The triggers of tutorials listen here.
  static engine::Event<ETutorialsTriggerTiming>& CheckTrigger();
  static void BroadcastCheckTutorialsTrigger(ETutorialsTriggerTiming timing) { CheckTrigger()(timing); }

  // The steps of tutorials that wait for a reply or a push of the server listen here for its name.
  static engine::Event<const std::string&>& HandlerCommand();
  static void BroadcastTutorialsHandlerCommand(const std::string& name) { HandlerCommand()(name); }
};

}  // namespace game
