#include "engine/scene/Component.h"
#include "features/onboarding/OBStepConditionMetEvent.h"
#include "foundation/EventManager.h"
#include "foundation/Managers.h"
#include "ui/ScreenNews.h"

namespace game {

namespace {

// Tells the steps that wait for it what the screens tell.
class OBStepConditions final : public engine::Component {
 public:
  void OnCreate() override {
    OnScreenNews() +=
        {this, [](ScreenNews news) {
           if (news == ScreenNews::NoDialog)
             EventManager::QueueEvent(OBStepConditionMetEvent{OBConditionType::NoDialogShowing});
         }};
  }
};
MANAGER(OBStepConditions)

}  // namespace

}  // namespace game
