#pragma once

#include "engine/core/Callback.h"

namespace engine {

// Hands work from any thread to the main thread.
class MainThreadQueue {
 public:
  // Runs the actions in the input stage of each frame from now on.
  static void Start();

  // The action runs in the next frame; one that another action adds, in the same pass. Actions run in order,
  // each guarded.
  static void Add(Callback<> action);
};

}  // namespace engine
