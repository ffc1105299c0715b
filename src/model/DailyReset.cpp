#include "model/DailyReset.h"

#include <vector>

#include "engine/core/Console.h"
#include "foundation/Managers.h"
#include "foundation/TimeUtils.h"
#include "model/DataManager.h"

namespace game {

namespace {

// Filled while the program starts.
std::vector<DailyReset::Steps>& AllSteps() {
  static std::vector<DailyReset::Steps> steps;
  return steps;
}

class DailyResetManager final : public engine::Component {
 public:
  void OnUpdate() override {
    if (!DataManager::NativePlayerData()) return;
    const int64_t today = TimeUtils::GetServerTimeStamp(0, true);
    const int64_t before = std::exchange(m_Day, today);
    if (before == 0 || before == today) return;
    for (DailyReset::Steps steps : AllSteps()) engine::Guarded(steps);
  }

 private:
  int64_t m_Day = 0;  // its start, by the server's clock
};
MANAGER(DailyResetManager)

}  // namespace

DailyReset::DailyReset(Steps steps) {
  AllSteps().push_back(steps);
}

}  // namespace game
