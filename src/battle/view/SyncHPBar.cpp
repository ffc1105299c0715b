/*
 * Keeps two bars, and if there are any a number, a level and a portrait, in step with one unit.
 * SetTrackedUnit takes over the unit's share at once, and OnLateUpdate then follows it frame by
 * frame. m_Part is the true share and m_Trail runs after it; the gap between them is what was just
 * lost or won.
 */
#include "battle/view/SyncHPBar.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Widget.h"

namespace game {

namespace {

void ShowPart(engine::ui::Widget* bar, float part) {
  bar->SetDrawRegion({0, 0, part, 1});
}

}  // namespace

void SyncHPBar::SetTrackedUnit(UnitInstance* unit) {
  m_Unit = unit;
  m_ShownNumber = -1;
  m_Pause = 0;
  m_Part = m_Trail = unit ? Part() : 0;
  ShowPart(LifeBar, m_Part);
  ShowPart(DamageBar, m_Trail);
  if (Portrait && unit) Portrait->SetSpriteName(unit->Prototype->HeadIcon);
  if (ApplyAlphaFade && Root) Root->SetAlpha(0);
}

void SyncHPBar::OnLateUpdate() {
  if (!m_Unit) {
    if (m_Part > 0) SetTrackedUnit(nullptr);
    return;
  }
  float part = Part(), seconds = engine::Clock::FrameTime();
  // The pause starts only if the trail had caught up, so further hits don't prolong it. For a fall
  // from 1 to 0.6 at the default settings, the trail stands for 0.5 seconds and then needs 0.8 to
  // close.
  if (part != m_Part && m_Trail == m_Part) m_Pause = LifeBarAnimatePause;
  m_Part = part;
  float way = LifeBarAnimateSpeed * seconds;
  if (m_Pause > 0)
    m_Pause -= seconds;
  else
    m_Trail += engine::Clamp(m_Part - m_Trail, -way, way);
  // After a loss the trail is the longer one; after healing the true share is, and the life bar
  // rises slowly.
  ShowPart(LifeBar, std::min(m_Part, m_Trail));
  ShowPart(DamageBar, std::max(m_Part, m_Trail));
  int life = engine::RoundToInt(m_Unit->Life());
  if (Number && life != m_ShownNumber) Number->SetText(engine::Format("{0:n0}", std::max(life, 0)));
  m_ShownNumber = life;
  // A guild's boss gets up again a level higher.
  if (Level && std::exchange(m_ShownLevel, m_Unit->Level) != m_Unit->Level)
    Level->SetText(std::to_string(m_Unit->Level));
  if (ApplyAlphaFade && Root) Fade();
}

void SyncHPBar::Fade() {
  bool isSeen = m_Unit->TimeSinceDamage() < ShowHealthBarTimeout && m_Part > 0;
  float way = engine::Clock::FrameTime() * FadeSpeed;
  Root->SetAlpha(engine::Clamp(Root->Alpha() + (isSeen ? way : -way), 0, 1));
}

REGISTER(SyncHPBar)

}  // namespace game
