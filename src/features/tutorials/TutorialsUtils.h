#pragma once

#include <string>

#include "engine/core/Event.h"

namespace game {

class TutorialsUtils {
 public:
  // The steps of tutorials that wait for a reply or a push of the server listen here for its name.
  static engine::Event<const std::string&>& HandlerCommand();
  static void BroadcastTutorialsHandlerCommand(const std::string& name) { HandlerCommand()(name); }
};

}  // namespace game
