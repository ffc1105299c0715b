#include "platform/PlatformManager.h"

#include "engine/core/Static.h"

namespace game {

namespace {

class PlatformTest final : public PlatformBase {
 public:
  std::string PlatformName() const override { return "Test"; }
};

struct Current {
  std::unique_ptr<PlatformBase> Platform = std::make_unique<PlatformTest>();
};
engine::Static<Current> current;

}  // namespace

PlatformBase* PlatformManager::CurPlatform() {
  return current->Platform.get();
}

void PlatformManager::SetCurPlatform(std::unique_ptr<PlatformBase> platform) {
  current->Platform = std::move(platform);
}

}  // namespace game
