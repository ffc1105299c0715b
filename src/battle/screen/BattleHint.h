#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {
class Localizer;
}

namespace game {

class BottomHudButton;

// In the first battles: a hand that points at a button which has been ready for a while. When an enemy has
// come far, and the button would help, the battle waits until it is pressed, once for each.
class BattleHint final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Hand;  // and what goes with it
  engine::Ref<engine::SceneObject> Bubble, Paper;
  engine::Ref<engine::Localizer> Text;
  FIELDS(Component, Hand, Bubble, Paper, Text)

  void OnStart() override;
  void OnUpdate() override;

 private:
  BottomHudButton* Choose();
  void PointAt(BottomHudButton* button);
  void PlaceBeside(const BottomHudButton& button);

  std::vector<engine::Ref<BottomHudButton>> m_Buttons;
  std::vector<const BottomHudButton*> m_Guided;
  engine::Ref<BottomHudButton> m_Shown;
  int m_UsesBefore = 0;  // of the shown one
  bool m_IsHalted = false;
};

}  // namespace game
