#include "app/Showcase.h"

#include "engine/core/Clock.h"
#include "engine/core/Static.h"
#include "gallery/DialogSample.h"
#include "platform/TessilSDKDefinition.h"
#include "ui/DialogManager.h"

namespace app {

namespace {

constexpr int FramesToSettle = 150;

engine::Static<int> settledAt;  // the number of a frame; 0 while nothing is open

engine::Routine OpenWhenLoggedIn(std::string dialog) {
  while (game::TessilSDKDefinition::GameState() != game::EGameState::GAMING) co_await engine::NextFrame();
  gallery::AnyDialogSample::Show(game::DialogManager::PopDialog(dialog));
  *settledAt = engine::Clock::FrameCount() + FramesToSettle;
}

}  // namespace

void Showcase::Open(const std::string& dialog) {
  game::DialogManager::Instance()->StartRoutine(OpenWhenLoggedIn(dialog));
}

bool Showcase::HasSettled() {
  return *settledAt > 0 && engine::Clock::FrameCount() >= *settledAt;
}

}  // namespace app
