/*
 * Hands frames and device notices on to SceneRuntime and times the writing of preferences. Advance
 * calls SaveSoon after each frame. Going into pause and quitting call Save instead, and do so
 * after the notice, so that what OnPause or OnQuit changes comes before the write.
 */
#include "engine/scene/FrameLoop.h"

#include "engine/io/Preferences.h"
#include "engine/scene/SceneRuntime.h"

namespace engine {

void FrameLoop::Add(Stage stage, Callback<> work) {
  SceneRuntime::Get().Stages[static_cast<int>(stage)] += std::move(work);
}

void FrameLoop::Advance(float realSeconds) {
  SceneRuntime::Get().RunFrame(realSeconds);
  Preferences::SaveSoon();
}

void FrameLoop::Pause(bool paused) {
  SceneRuntime::Get().Notify(paused ? [](Component* component) { component->OnPause(true); }
                                    : [](Component* component) { component->OnPause(false); });
  if (paused) Preferences::Save();
}

void FrameLoop::Focus(bool focused) {
  SceneRuntime::Get().Notify(focused ? [](Component* component) { component->OnFocus(true); }
                                     : [](Component* component) { component->OnFocus(false); });
}

void FrameLoop::Quit() {
  SceneRuntime::Get().Notify([](Component* component) { component->OnQuit(); });
  Preferences::Save();
}

}  // namespace engine
