/*
 * Runs the steps that features have registered when the server's day changes. The manager compares
 * the day number in every update, once for each kind of step, and only while there is a player.
 */
#include "model/DailyReset.h"

#include <vector>

#include "engine/core/Console.h"
#include "foundation/Managers.h"
#include "foundation/TimeUtils.h"
#include "model/DataManager.h"

namespace game {

namespace {

// Filled while the program starts.
std::vector<DailyReset::Steps>& AllSteps(DailyReset::When when) {
  // Made on first use, so that it exists whichever file's DailyReset is constructed first.
  static std::vector<DailyReset::Steps> steps[2];
  return steps[when];
}

class DailyResetManager final : public engine::Component {
 public:
  void OnUpdate() override {
    if (!DataManager::NativePlayerData()) return;
    constexpr int64_t delay = 5000;
    const int64_t now = TimeUtils::GetServerTimeMS();
    Take(DailyReset::AtMidnight, now);
    // At 00:00:03 this time still lies in yesterday; the day changes here five seconds late.
    Take(DailyReset::AfterMidnight, now - delay);
  }

 private:
  void Take(DailyReset::When when, int64_t now) {
    constexpr int64_t day = 24 * 3'600'000;
    const int64_t today = now / day;
    const int64_t before = std::exchange(m_Days[when], today);
    // The first call only notes the day, as 0 means that none is known.
    if (before == 0 || before == today) return;
    for (DailyReset::Steps steps : AllSteps(when)) engine::Guarded(steps);
  }

  int64_t m_Days[2] = {};  // by the server's clock
};
MANAGER(DailyResetManager)

}  // namespace

DailyReset::DailyReset(Steps steps, When when) {
  AllSteps(when).push_back(steps);
}

}  // namespace game
