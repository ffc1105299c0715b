#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Label.h"
#include "engine/ui/Widget.h"
#include "engine/ui/Widgets.h"
#include "features/older/league/PvPBattles.h"
#include "features/older/league/PvPScore.h"
#include "features/older/league/PvPTracking.h"
#include "model/PlayerData.h"

namespace game {

namespace {

const PvPScore& Score() {
  return *PlayerData::Get().Record<PvPTracking>().Score;
}

// The points of a battle in the older league, against the most that they have been in it: they melt. What
// comes or goes is pale for a moment.
class SyncVPBar final : public engine::Component {
 public:
  engine::Ref<engine::ui::Widget> ScoreBar, ChangeBar;
  engine::Ref<engine::ui::Label> VPLabel;
  float ScoreBarAnimatePause = 0.5f, ScoreBarAnimateSpeed = 0.5f;
  FIELDS(Component, ScoreBar, ChangeBar, VPLabel, ScoreBarAnimatePause, ScoreBarAnimateSpeed)

  void OnLateUpdate() override {
    const int score = Score().Total();
    VPLabel->SetText(engine::ToText(score, "N0"));
    m_Highest = std::max(m_Highest, score);
    const float part = static_cast<float>(score) / static_cast<float>(m_Highest);
    if (part != m_Part && m_Trail == m_Part) m_Pause = ScoreBarAnimatePause;
    m_Part = part;
    const float seconds = engine::Clock::FrameTime(), way = ScoreBarAnimateSpeed * seconds;
    if (m_Pause > 0)
      m_Pause -= seconds;
    else
      m_Trail += engine::Clamp(m_Part - m_Trail, -way, way);
    ScoreBar->SetDrawRegion({0, 0, std::min(m_Part, m_Trail), 1});
    ChangeBar->SetDrawRegion({0, 0, std::max(m_Part, m_Trail), 1});
  }

 private:
  int m_Highest = 1;
  float m_Part = 0, m_Trail = 0;
  float m_Pause = 0;  // until the bar follows
};

// What only a battle of the league shows: also how many times each victim counts; when that is little, in
// red.
class PvpHudWidgets final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> TimeBonus;
  int TimerDangerMult = 3;
  FIELDS(Component, TimeBonus, TimerDangerMult)

  void OnUpdate() override {
    const BattleInstance* running = StageManager::FindBattle();
    if (!running || running->Id.Type != LeagueType) return Destroy(Host());  // the screen of battles stays
    const int bonus = engine::CeilToInt(PvPScore::TimeBonus());
    TimeBonus->SetText(engine::Format("× {0}", bonus));
    TimeBonus->SetColor(bonus < TimerDangerMult ? engine::Color(1, 0.35f, 0.35f) : engine::Color(1, 1, 1));
  }
};

REGISTER(SyncVPBar)
REGISTER(PvpHudWidgets)

}  // namespace

}  // namespace game
