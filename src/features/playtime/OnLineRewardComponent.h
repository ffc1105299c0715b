#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class BaseItemCell;
class Countdown;

// On the main screen: the next reward for time spent in the game, and how long it still takes.
class OnLineRewardComponent final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Content;
  engine::Ref<BaseItemCell> Reward;
  engine::Ref<Countdown> TimerLabel;
  engine::Ref<engine::SceneObject> TipsBtn;  // it can be taken
  FIELDS(Component, Content, Reward, TimerLabel, TipsBtn)

  void OnReceiveBtnClick();
  METHODS(Component, OnReceiveBtnClick)

  void OnStart() override;
  void OnUpdate() override;

 private:
  bool IsDue() const;
  void ShowState();

  int64_t m_DueAt = 0;  // the one on show, by the server's clock
};

}  // namespace game
