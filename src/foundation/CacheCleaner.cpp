#include "foundation/CacheCleaner.h"

#include "engine/core/Event.h"
#include "engine/core/Static.h"

namespace game {

namespace {
std::mutex lock;
engine::Static<engine::Event<>> subscribers;
}  // namespace

void CacheCleaner::Subscribe(engine::Callback<> clean) {
  std::lock_guard guard(lock);
  *subscribers += std::move(clean);
}

void CacheCleaner::Unsubscribe(const engine::Callback<>& clean) {
  std::lock_guard guard(lock);
  *subscribers -= clean;
}

void CacheCleaner::RequestClean() {
  engine::Event<> present;
  {
    std::lock_guard guard(lock);
    present = *subscribers;
  }
  present();
}

}  // namespace game
