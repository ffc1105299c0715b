#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

class BaseItemCell;
class Countdown;

// On the main screen: the next reward for time spent in the game, and how long it still takes.
class OnLineRewardComponent final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> Content;
  engine::Ref<BaseItemCell> Reward;
  engine::Ref<Countdown> TimerLabel;
  engine::Ref<engine::SceneObject> TipsBtn;  // it can be taken
  FIELDS(Refreshed, Content, Reward, TimerLabel, TipsBtn)

  // The next one, if it is due.
  bool TryTake();
  // Shows all of them when it isn't.
  void OnReceiveBtnClick();
  METHODS(Refreshed, OnReceiveBtnClick)

  void OnStart() override;
  void Refresh() override;
};

}  // namespace game
