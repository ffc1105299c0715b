#include "features/tutorials/TutorialsUtils.h"

#include "engine/core/Static.h"

namespace game {

engine::Event<ETutorialsTriggerTiming>& TutorialsUtils::CheckTrigger() {
  static engine::Static<engine::Event<ETutorialsTriggerTiming>> event;
  return *event;
}

engine::Event<const std::string&>& TutorialsUtils::HandlerCommand() {
  static engine::Static<engine::Event<const std::string&>> event;
  return *event;
}

}  // namespace game
