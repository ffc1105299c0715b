#include "features/tutorials/TutorialsUtils.h"

#include "engine/core/Static.h"

namespace game {

engine::Event<const std::string&>& TutorialsUtils::HandlerCommand() {
  static engine::Static<engine::Event<const std::string&>> event;
  return *event;
}

}  // namespace game
