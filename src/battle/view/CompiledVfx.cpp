/*
 * Keeps the time of one playing effect and its place beside the carrier; every end goes through
 * switching the object off, where OnDisable gives its place in the factory's count back and
 * destroys it.
 */
#include "battle/view/CompiledVfx.h"

#include "battle/sim/driver/BattleEvents.h"
#include "battle/view/CompiledVfxFactory.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Clock.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "foundation/EventManager.h"

namespace game {

VfxMoment CompiledVfx::MomentOf(const AbstractVfxElement& part) const {
  return {m_Time - part.Delay(), m_Template->Lifespan};
}

void CompiledVfx::OnStart() {
  EventManager::AddListener<PlayerReviveEvent, &CompiledVfx::End>(this);
  if (m_Template && !m_Template->Sound.empty()) engine::PlaySound(m_Template->Sound, Host());
}

void CompiledVfx::StandWith(engine::SkeletonRenderer* carrier, bool followsHim) {
  m_Carrier = followsHim ? carrier : nullptr;
  // Moves by the difference to the shift already applied, so repeated calls don't add up.
  const engine::Vector3 way(carrier->Aside - m_Aside, 0);
  Host()->SetPosition(Host()->Position() + way * carrier->Host()->WorldScale());
  m_Aside = carrier->Aside;
}

void CompiledVfx::OnLateUpdate() {
  if (m_Carrier && m_Carrier->Aside != m_Aside) StandWith(m_Carrier, true);
  constexpr float Endless = 998;
  m_Time += engine::Clock::FrameTime();
  // A lifespan above 998 never runs out. A refused effect has 0 and ends at its first update.
  if (m_Time >= m_Lifespan && m_Lifespan <= Endless) End();
}

void CompiledVfx::OnDisable() {
  // A refused effect has no template and wasn't counted, so it gives nothing back.
  if (m_Template) CompiledVfxFactory::VfxReturnedToPool(*m_Template);
  Destroy(Host());
}

}  // namespace game
