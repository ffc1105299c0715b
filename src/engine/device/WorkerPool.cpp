#include "engine/device/WorkerPool.h"

#include <thread>

#include "engine/core/Console.h"
#include "engine/device/ActionQueue.h"

namespace engine {

namespace {

struct Pool {
  ActionQueue Waiting;

  Pool() {
    // More than one even on one processor: some of the work only waits.
    unsigned count = std::clamp(std::thread::hardware_concurrency(), 4u, 8u);
    for (unsigned i = 0; i < count; ++i)
      std::thread([this] {
        for (;;) Guarded(Waiting.Take());
      }).detach();
  }
};

}  // namespace

void WorkerPool::Run(Callback<> action) {
  static auto* pool = new Pool;  // never freed: its threads run until the very end
  pool->Waiting.Add(std::move(action));
}

}  // namespace engine
