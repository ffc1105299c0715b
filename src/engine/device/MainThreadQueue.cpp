#include "engine/device/MainThreadQueue.h"

#include "engine/core/Console.h"
#include "engine/device/ActionQueue.h"
#include "engine/device/Timer.h"
#include "engine/scene/FrameLoop.h"

namespace engine {

namespace {

// Never freed: other threads add to it until the very end of the program.
ActionQueue& Queue() {
  static auto* queue = new ActionQueue;
  return *queue;
}

}  // namespace

void MainThreadQueue::Start() {
  Queue().Clear();
  FrameLoop::Add(FrameLoop::Stage::Input, &MainThreadQueue::Run);
}

void MainThreadQueue::Add(Callback<> action) {
  Queue().Add(std::move(action));
}

void MainThreadQueue::AddLater(double seconds, Callback<> action) {
  // Handed on, not copied: what the action captures ends on the main thread.
  Timer::Start(seconds, {Nobody, [action = std::move(action)]() mutable { Add(std::move(action)); }});
}

void MainThreadQueue::Run() {
  while (Callback<> action = Queue().TryTake()) Guarded(action);
}

void MainThreadQueue::Wait(double seconds) {
  Queue().Wait(seconds);
}

}  // namespace engine
