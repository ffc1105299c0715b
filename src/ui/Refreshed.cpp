/*
 * Calls Refresh on the parts that are due, late in the frame. A part is due when the news count it
 * last showed differs from the current one, and timed parts also once a second.
 */
#include "ui/Refreshed.h"

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/scene/World.h"
#include "foundation/Managers.h"
#include "model/PlayerNews.h"

namespace game {

static bool isAnyDue = false;

void Refreshed::RefreshSoon() {
  m_Seen = -1;
  isAnyDue = true;
}

// After all else in a frame, so that nothing is drawn unfilled.
class Refresher final : public engine::Component {
 public:
  void OnLateUpdate() override {
    const auto second = static_cast<int64_t>(engine::Clock::RealTime());
    const bool isNewSecond = std::exchange(m_Second, second) != second;
    const bool isNews = std::exchange(m_News, PlayerNews::Count()) != PlayerNews::Count();
    isAnyDue |= isNewSecond || isNews;
    constexpr int depth = 3;  // a dialog makes cells, which have parts of their own
    // The flag is cleared before each pass, so parts that appear during it cause another. After
    // three passes it stays set for the next frame.
    for (int i = 0; i < depth && std::exchange(isAnyDue, false); ++i)
      for (Refreshed* part : engine::World::FindAll<Refreshed>())
        if (part->m_Seen != m_News || (i == 0 && isNewSecond && part->IsTimed())) Refresh(*part);
  }
  engine::LatePass LateUpdatePass() const override { return engine::LatePass::IntervalJobs; }

 private:
  void Refresh(Refreshed& part) const {
    if (!part.IsOn()) return;
    // Marked before the call, so that a RefreshSoon from within Refresh isn't overwritten.
    part.m_Seen = m_News;
    engine::Guarded([&] { part.Refresh(); }, &part);
  }

  int64_t m_Second = 0, m_News = 0;
};
MANAGER(Refresher)

}  // namespace game
