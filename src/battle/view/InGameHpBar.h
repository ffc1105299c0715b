#pragma once

#include "battle/view/SyncHPBar.h"

namespace game {

// The bar over the head of a fighter. It goes with him, and back into its pool when he is gone.
class InGameHpBar final : public engine::Component {
 public:
  engine::Ref<SyncHPBar> LifeBar;
  FIELDS(Component, LifeBar)

  void Init(UnitInstance* unit);

  void OnLateUpdate() override;

 private:
  engine::Ref<UnitInstance> m_Unit;
};

}  // namespace game
