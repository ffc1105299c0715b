#include "app/Showcase.h"

#include "engine/core/Clock.h"
#include "engine/core/Static.h"
#include "gallery/DialogSample.h"
#include "startup/TitleScreenView.h"
#include "ui/DialogManager.h"

namespace app {

namespace {

constexpr int FramesToSettle = 150;

engine::Static<int> settledAt;  // the number of a frame; 0 while nothing is open

bool IsInGame() {
  game::AbstractGameState* state = game::GameStateManager::CurrentState();
  return state && !dynamic_cast<game::TitleScreenState*>(state) && !game::GameStateManager::Transitioning();
}

engine::Routine OpenWhenLoggedIn(std::string name) {
  while (!IsInGame()) co_await engine::NextFrame();
  if (name.ends_with("State"))
    game::GameStateManager::SwitchToState(name);
  else
    gallery::AnyDialogSample::Show(game::DialogManager::PopDialog(name));
  *settledAt = engine::Clock::FrameCount() + FramesToSettle;
}

}  // namespace

void Showcase::Open(const std::string& name) {
  game::DialogManager::Instance()->StartRoutine(OpenWhenLoggedIn(name));
}

bool Showcase::HasSettled() {
  return *settledAt > 0 && engine::Clock::FrameCount() >= *settledAt;
}

}  // namespace app
