#include "startup/TitleScreenView.h"

#include "engine/core/Class.h"
#include "engine/device/Device.h"
#include "features/lobby/MainScreenView.h"
#include "startup/GameLauncher.h"
#include "ui/TransitionEffectManager.h"

namespace game {

void TitleScreenState::OnBackPressed() {
  engine::Device::Quit();
}

engine::Routine TitleScreenView::Launch() {
  co_await GameLauncher::Launch(Host()->Parent());
  TransitionEffectManager::ChangeState<MainScreenState>();
}

REGISTER(TitleScreenView)

}  // namespace game
