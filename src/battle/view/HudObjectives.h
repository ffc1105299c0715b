#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Widgets.h"

namespace game {

// The time that is left, and what there is to win in a battle of the story: victory, in time, unharmed. What
// is lost gets a plaster.
class HudObjectives final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> TimerLabel;
  engine::Ref<engine::ui::Label> EnemyLife;  // of his tower, in percent
  engine::Ref<engine::SceneObject> TimeLost, UnharmedLost;
  FIELDS(Component, TimerLabel, MAYBE(EnemyLife), TimeLost, UnharmedLost)

  void OnUpdate() override;

 private:
  void ShowTime();

  int m_ShownSecond = -1;
};

}  // namespace game
