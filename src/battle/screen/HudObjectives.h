#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Widgets.h"

namespace game {

class BattleInstance;

// The time that is left, and what there is to win in a battle of the story: victory, in time, unharmed. What
// is lost gets a plaster, unless the player has it from an earlier try.
class HudObjectives final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> TimerLabel;
  engine::Ref<engine::ui::Label> DoorOpened;  // what the enemy tower has lost, in percent
  engine::Ref<engine::ui::Label> OwnLife;     // what is left of the player's
  // How far the player has come, in some kinds of battles; at last, that time decides.
  engine::Ref<engine::ui::Label> Progress;
  engine::Ref<engine::SceneObject> Victory, InTime, Unharmed;
  engine::Ref<engine::SceneObject> TimeLost, UnharmedLost;
  FIELDS(Component, TimerLabel, MAYBE(DoorOpened), MAYBE(OwnLife), MAYBE(Progress), Victory, InTime, Unharmed,
         TimeLost, UnharmedLost)

  // Those that end with the clock, or tell how far the player is, have none.
  static bool HasGoals(const BattleInstance& battle);

  void OnStart() override;
  void OnUpdate() override;

 private:
  void ShowTime(float left);

  float m_TimeLimit = 0;
  float m_SecondsToWin = 0;
  bool m_EndsNothing = false;  // the clock, when it has run out
  bool m_WasUnharmed = false, m_WasInTime = false;
  int m_ShownSecond = -1;
};

}  // namespace game
