/*
 * Measures the frame rate in a routine that runs as long as the widget does, and writes it to the
 * labels together with the number of units and effects and the state of the pane. Each round
 * compares two Moments. The start of a battle resets the average and the extremes, which the
 * routine then goes on filling.
 */
#include "features/developer/FrameRateWidget.h"

#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/view/CompiledVfx.h"
#include "battle/view/CompiledVfxFactory.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "foundation/EventManager.h"
#include "settings/CheatsData.h"
#include "ui/GlassPaneManager.h"

namespace game {

namespace {

int CountUnits() {
  const StageManager& stage = *StageManager::Instance();
  int count = 0;
  // Either army may be absent, for instance when no battle has been set up; it then counts as no
  // units.
  for (const auto& army : {stage.PlayerArmy, stage.EnemyArmy})
    if (army) count += army->GetAliveUnitsCount();
  return count;
}

}  // namespace

FrameRateWidget::Moment FrameRateWidget::Now() {
  return {engine::Clock::FrameCount(), engine::Clock::RealTime()};
}

void FrameRateWidget::OnStart() {
  EventManager::AddListener<GameStartedEvent, &FrameRateWidget::OnGameStarted>(this);
  m_Begin = Now();
  StartRoutine(Measure());
}

void FrameRateWidget::OnGameStarted() {
  m_Begin = Now();
  m_Lowest = m_Highest = 0;
}

engine::Routine FrameRateWidget::Measure() {
  auto rate = [](const Moment& from, const Moment& to) {
    // 30 frames in 0.5 s give 60. The lower bound of 0.001 s avoids a division by zero when both
    // moments are the same.
    return static_cast<int>((to.Frame - from.Frame) / std::max(to.Time - from.Time, 0.001));
  };
  for (Moment last = Now();;) {
    co_await engine::RealSeconds(RefreshRate);
    const Moment now = Now();
    // The end of one stretch is the beginning of the next, so no frame is left out between them.
    const Moment before = std::exchange(last, now);
    const int present = rate(before, now);
    // Zero means that nothing was measured yet. Without this case the minimum would stay at 0 for
    // good.
    m_Lowest = m_Lowest == 0 ? present : std::min(m_Lowest, present);
    m_Highest = std::max(m_Highest, present);
    // Asked in each round, so a changed switch shows after one interval at most. The measuring
    // above goes on while the labels are hidden, and so the extremes are complete when they
    // appear.
    VisualRoot->SetActive(GameConfig::Get().ShowFPSCounter || CheatsData::IsOn(CheatFlag::ShowFPS));
    if (!VisualRoot->IsActive()) continue;
    FPSLabel->SetText(
        engine::Format("{0} (~{1}, {2}–{3})", present, rate(m_Begin, now), m_Lowest, m_Highest));
    UnitsLabel->SetText(engine::Format("{0} units", CountUnits()));
    VFXLabel->SetText(engine::Format("{0} effects, {1} too many",
                                     engine::World::FindAll<CompiledVfx>().size(),
                                     CompiledVfxFactory::RefusedCount()));
    GpmStateLabel->SetText(engine::Format("pane: {0}{1}", GlassPaneManager::Instance()->StateCount(),
                                          GlassPaneManager::IsBlocking() ? ", blocks" : ""));
  }
}

REGISTER(FrameRateWidget)

}  // namespace game
