#pragma once

#include "engine/device/ActionQueue.h"
#include "engine/scene/Component.h"

namespace game {

// Hands actions from any thread to the main thread, which runs one in each frame, and back to the worker
// pool.
class Dispatcher final : public engine::Component {
 public:
  // On the main thread, before anything else.
  static void Initialize();
  static Dispatcher* Instance();

  void ToMainThread(engine::Callback<> action) { m_Queue.Add(std::move(action)); }
  // In seconds of game time.
  void ToMainThreadAfterDelay(int seconds, engine::Callback<> action);
  void LaunchStepRoutine(engine::Routine routine);
  static void ToBackgroundThread(engine::Callback<> action);

  void OnUpdate() override;

 private:
  engine::ActionQueue m_Queue;
};

}  // namespace game
