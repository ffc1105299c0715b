/*
 * Runs actions later as routines of a component, and hands out ids from a counter.
 */
#include "foundation/GameUtils.h"

#include "engine/core/Static.h"
#include "engine/scene/Component.h"

namespace game {

using engine::Callback;
using engine::Component;
using engine::Routine;

namespace {

engine::Static<int> uniqueId;

// Wait and action are taken by value: the routine keeps them in its own frame after the caller has
// returned.
Routine CallAfter(engine::Yield wait, Callback<> action) {
  co_await wait;
  action();
}

Routine CallAfterFrames(int frames, Callback<> action) {
  while (frames-- > 0) co_await engine::NextFrame();
  action();
}

}  // namespace

void GameUtils::DelayCall(Component* component, float seconds, Callback<> action) {
  component->StartRoutine(CallAfter(engine::Seconds(seconds), std::move(action)));
}

void GameUtils::DelayFrameCall(Component* component, int frames, Callback<> action) {
  // Zero and negative counts wait for the end of this frame; 2 waits for the next frame twice.
  component->StartRoutine(frames < 1 ? CallAfter(engine::EndOfFrame(), std::move(action))
                                     : CallAfterFrames(frames, std::move(action)));
}

std::string GameUtils::GetUniqueID() {
  return std::to_string((*uniqueId)++);
}

}  // namespace game
