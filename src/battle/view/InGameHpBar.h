#pragma once

#include "battle/view/SyncHPBar.h"

namespace game {

// Who fights for the player, and who against him, is told by colours.
engine::Color ColorOfSide(const UnitInstance& unit);

// The bars over the head of a fighter: his life, and his shields. They go with him, and back into their pool
// when he is gone.
class InGameHpBar final : public engine::Component {
 public:
  engine::Ref<SyncHPBar> LifeBar, ShieldBar;
  engine::Ref<engine::SceneObject> HeroMark;
  engine::Ref<engine::ui::Sprite> Side;  // its colour tells whose hero it is
  FIELDS(Component, LifeBar, ShieldBar, HeroMark, Side)

  void Init(UnitInstance* unit);

  void OnLateUpdate() override;

 private:
  void ShowSide(bool isPlayers);

  engine::Ref<UnitInstance> m_Unit;
  bool m_IsPlayers = false;
};

}  // namespace game
