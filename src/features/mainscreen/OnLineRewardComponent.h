#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class BaseItemCell;
struct OnLineRewardPrototype;

// On the main screen: the next reward for time spent in the game, and how long it still takes.
class OnLineRewardComponent final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Content;
  engine::Ref<BaseItemCell> Reward;
  engine::Ref<engine::Localizer> TimerLabel;
  engine::Ref<engine::SceneObject> TipsBtn;  // it can be taken
  FIELDS(Component, Content, Reward, TimerLabel, TipsBtn)

  void OnReceiveBtnClick();
  METHODS(Component, OnReceiveBtnClick)

  void OnStart() override;
  void OnUpdate() override;

 private:
  const OnLineRewardPrototype* m_Prototype = nullptr;  // the one on show
  int m_SecondsLeft = -1;                              // as shown
};

}  // namespace game
