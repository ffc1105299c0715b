/*
 * Hands out the numbers through one atomic counter, from which the calling thread and its helpers
 * draw.
 */
#include "engine/core/Parallel.h"

#include <thread>

namespace engine {

void InParallel(int count, FunctionRef<void(int)> work) {
  std::atomic<int> next = 0;
  std::exception_ptr failure;
  std::once_flag hasFailed;
  auto run = [&] {
    try {
      for (int i; (i = next++) < count;) work(i);
    } catch (...) {
      std::call_once(hasFailed, [&] { failure = std::current_exception(); });
      // Stops the others from drawing more; calls already running still finish.
      next = count;
    }
  };
  {
    int helpers = std::min<int>({count, static_cast<int>(std::thread::hardware_concurrency()), 8}) - 1;
    std::vector<std::jthread> threads;
    for (int i = 0; i < helpers; ++i) threads.emplace_back(run);
    run();
  }
  // The end of the block has joined the threads, so nobody writes the failure any more.
  if (failure) std::rethrow_exception(failure);
}

}  // namespace engine
