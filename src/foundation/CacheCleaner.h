#pragma once

#include "engine/core/Callback.h"

namespace game {

// Asks caches to drop what they hold: after a battle, and when the device is short of memory.
class CacheCleaner {
 public:
  // From any thread.
  static void Subscribe(engine::Callback<> clean);
  static void Unsubscribe(const engine::Callback<>& clean);

  static void RequestClean();
};

}  // namespace game
