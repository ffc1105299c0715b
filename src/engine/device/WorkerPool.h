#pragma once

#include "engine/core/Callback.h"

namespace engine {

// A few threads for work that may wait or take long. Exceptions are written to the console.
class WorkerPool {
 public:
  static void Run(Callback<> action);
};

}  // namespace engine
