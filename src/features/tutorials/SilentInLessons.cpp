#include "engine/core/Class.h"
#include "engine/ui/Widget.h"
#include "features/tutorials/TutorialsManager.h"

namespace game {

namespace {

// Says nothing while somebody teaches, or is about to.
class SilentInLessons final : public engine::Component {
 public:
  void OnUpdate() override {
    const bool isSilent = TutorialsManager::Running();
    if (std::exchange(m_IsSilent, isSilent) != isSilent)
      Get<engine::ui::Widget>()->SetAlpha(isSilent ? 0 : 1);
  }

 private:
  bool m_IsSilent = false;
};
REGISTER(SilentInLessons)

}  // namespace

}  // namespace game
