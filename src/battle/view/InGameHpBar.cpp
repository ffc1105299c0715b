#include "battle/view/InGameHpBar.h"

#include "engine/core/Class.h"
#include "engine/pool/ObjectPool.h"

namespace game {

void InGameHpBar::Init(UnitInstance* unit) {
  m_Unit = unit;
  LifeBar->SetTrackedUnit(unit);
  OnLateUpdate();
}

void InGameHpBar::OnLateUpdate() {
  if (m_Unit && m_Unit->View()) {
    constexpr float gap = 0.15f;
    Host()->SetPosition(m_Unit->View()->Position() + engine::Vector3(0, m_Unit->YRadius() + gap, 0));
  } else if (auto* pool = Host()->FindInParents<engine::ObjectPool>()) {
    pool->Return(Host());
  }
}

REGISTER(InGameHpBar)

}  // namespace game
