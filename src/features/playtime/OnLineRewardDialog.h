#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class Countdown;

// All rewards for time spent in the game.
class OnLineRewardDialog final : public AbstractDialog {
 public:
  void SetData();

  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::SceneObject> RewardTemplate;
  engine::Ref<engine::ui::Label> TotalTimeLb;
  engine::Ref<Countdown> RemainTimeLb;
  FIELDS(AbstractDialog, Rewards, RewardTemplate, TotalTimeLb, RemainTimeLb)

  void OnUpdate() override;

 private:
  int m_Seconds = -1;  // as shown
};

}  // namespace game
