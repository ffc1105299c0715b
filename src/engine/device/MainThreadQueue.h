#pragma once

#include "engine/core/Callback.h"

namespace engine {

// Hands work from any thread to the main thread.
class MainThreadQueue {
 public:
  // From now on the frame loop runs the actions, in the input stage of each frame.
  static void Start();

  // The action runs in the next frame; one that another action adds, in the same pass.
  static void Add(Callback<> action);
  // After so many seconds of real time.
  static void AddLater(double seconds, Callback<> action);

  // Runs the waiting actions in order, each guarded. Programs without frames call it themselves, and sleep
  // until there is something to run, at most so many seconds.
  static void Run();
  static void Wait(double seconds);
};

}  // namespace engine
