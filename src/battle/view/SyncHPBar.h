#pragma once

#include "battle/sim/unit/UnitInstance.h"
#include "engine/ui/Widgets.h"

namespace game {

ENUM(SyncType, Life, Shields);

// The life of one unit, or its shields. What it loses or gains is pale for a moment, and follows. Above
// soldiers it is only seen for a while after a hit.
class SyncHPBar final : public engine::Component {
 public:
  SyncType Type = SyncType::Life;
  bool ApplyAlphaFade = true;
  engine::Ref<engine::ui::Widget> LifeBar;
  engine::Ref<engine::ui::Widget> DamageBar;
  engine::Ref<engine::ui::Widget> Root;   // fades
  engine::Ref<engine::ui::Label> Number;  // of life
  engine::Ref<engine::ui::Label> Level;
  engine::Ref<engine::ui::Sprite> Portrait;
  float LifeBarAnimatePause = 0.5f, LifeBarAnimateSpeed = 0.5f;
  float ShowHealthBarTimeout = 3, FadeSpeed = 4;
  FIELDS(Component, Type, ApplyAlphaFade, LifeBar, DamageBar, MAYBE(Root), MAYBE(Number), MAYBE(Level),
         MAYBE(Portrait), LifeBarAnimatePause, LifeBarAnimateSpeed, ShowHealthBarTimeout, FadeSpeed)

  void SetTrackedUnit(UnitInstance* unit);

  void OnLateUpdate() override;

 private:
  float Part() const { return Type == SyncType::Life ? m_Unit->LifeAsPercent() : m_Unit->ShieldsAsPercent(); }
  void Fade();

  engine::Ref<UnitInstance> m_Unit;
  float m_Part = 1, m_Trail = 1;
  float m_Pause = 0;  // until the trail follows
  int m_ShownNumber = -1, m_ShownLevel = -1;
};

}  // namespace game
