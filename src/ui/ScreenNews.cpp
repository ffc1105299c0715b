/*
 * Hands every caller the same event, held in a function's static.
 */
#include "ui/ScreenNews.h"

#include "engine/core/Static.h"

namespace game {

engine::Event<ScreenNews>& OnScreenNews() {
  static engine::Static<engine::Event<ScreenNews>> event;
  return *event;
}

}  // namespace game
