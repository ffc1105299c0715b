#include "features/tutorials/TutorialsUtils.h"

#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "foundation/Managers.h"
#include "ui/ScreenNews.h"

namespace game {

namespace {

ETutorialsTriggerTiming TimingOf(ScreenNews news) {
  using enum ETutorialsTriggerTiming;
  switch (news) {
    case ScreenNews::StateLeft:
      return SwitchState;
    case ScreenNews::TopHudShown:
      return HudEnable;
    case ScreenNews::DialogClosed:
      return DialogClose;
    case ScreenNews::FeaturesOpened:
      return HudFunctionUnlcok;
    case ScreenNews::GameEntered:
      return Login;
    default:
      return INVALID;
  }
}

// Brings the news of the screens to the tutorials.
class TutorialsMessenger final : public engine::Component {
 public:
  void OnCreate() override {
    OnScreenNews() += {this, [](ScreenNews news) {
                         if (auto timing = TimingOf(news); timing != ETutorialsTriggerTiming::INVALID)
                           TutorialsUtils::BroadcastCheckTutorialsTrigger(timing);
                       }};
  }
};
MANAGER(TutorialsMessenger)

}  // namespace

engine::Event<ETutorialsTriggerTiming>& TutorialsUtils::CheckTrigger() {
  static engine::Static<engine::Event<ETutorialsTriggerTiming>> event;
  return *event;
}

}  // namespace game
