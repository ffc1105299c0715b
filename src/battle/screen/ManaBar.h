#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Widgets.h"

namespace game {

// The player's mana. The bar has a part for each pot that he can have; those he hasn't paid for yet are
// boarded up.
class ManaBar final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Fill;
  engine::Ref<engine::ui::Label> Value, Limit;
  engine::Ref<engine::SceneObject> Drop;           // at the beginning of the bar
  engine::Ref<engine::SceneObject> Boards, Rings;  // one for each part, and between them
  FIELDS(Component, Fill, Value, Limit, Drop, Boards, Rings)

  void OnStart() override;
  void OnUpdate() override;

 private:
  // The bar is as long as the window lets it.
  void LayOut();
  void ShowPot(int pot);

  float m_Width = 0;
  int m_Pots = 0, m_Pot = -1, m_ShownMana = -1;
  float m_Shown = 0;  // glides after the mana
};

}  // namespace game
