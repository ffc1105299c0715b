/*
 * Ties a life bar and a shield bar to a unit and keeps them above the place where it is drawn.
 * Init starts this for each new unit; after it, every late update follows the unit, or gives the
 * object back to the pool among its parents once the unit or its view is gone.
 */
#include "battle/view/InGameHpBar.h"

#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/view/Ranks.h"
#include "engine/core/Class.h"
#include "engine/pool/ObjectPool.h"
#include "engine/ui/Sprite.h"

namespace game {

engine::Color ColorOfSide(const UnitInstance& unit) {
  return unit.Army()->IsPlayer ? engine::Color(1, 0.835f, 0.408f) : engine::Color(1, 0.416f, 0.541f);
}

void InGameHpBar::Init(UnitInstance* unit) {
  m_Unit = unit;
  bool isHero = unit->Prototype->UnitType == UnitType::Hero;
  HeroMark->SetActive(isHero);
  constexpr float always = std::numeric_limits<float>::infinity(), whileWounded = 3;
  LifeBar->ShowHealthBarTimeout = isHero ? always : whileWounded;
  LifeBar->SetTrackedUnit(unit);
  ShieldBar->SetTrackedUnit(unit);
  ShowSide(unit->Army()->IsPlayer);
  // Places the bars at once, so they need not wait for the next late update where their last use
  // left them.
  OnLateUpdate();
}

void InGameHpBar::ShowSide(bool isPlayers) {
  m_IsPlayers = isPlayers;
  Side->SetColor(ColorOfSide(*m_Unit));
  LifeBar->LifeBar->Host()->Get<engine::ui::Sprite>()->SetSpriteName(isPlayers ? "bar-health" : "bar-enemy");
}

void InGameHpBar::OnLateUpdate() {
  if (m_Unit && m_Unit->View()) {
    constexpr float gap = 0.15f;
    // PlaceOf includes the shift that the ranks give the figure; the view's own position would
    // leave the bars beside it.
    Host()->SetPosition(Ranks::PlaceOf(*m_Unit) + engine::Vector3(0, m_Unit->YRadius() + gap, 0));
    if (m_Unit->Army()->IsPlayer != m_IsPlayers) ShowSide(!m_IsPlayers);  // he is charmed
  } else if (auto* pool = Host()->FindInParents<engine::ObjectPool>()) {
    pool->Return(Host());
  }
}

REGISTER(InGameHpBar)

}  // namespace game
