#include "startup/TitleScreenView.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/device/Device.h"
#include "engine/scene/Template.h"
#include "features/lobby/MainScreenView.h"
#include "foundation/AudioManager.h"
#include "startup/GameLauncher.h"
#include "ui/TransitionEffectManager.h"

namespace game {

void TitleScreenState::OnBackPressed() {
  engine::Device::Quit();
}

void TitleScreenView::Activate(AbstractGameState*) {
  AudioManager::Instance()->PlayMusic(TitleMusic, false);
  AudioManager::Instance()->QueueMusic(LobbyMusic, true);
  StartRoutine(Launch());
}

engine::Routine TitleScreenView::Launch() {
  co_await GameLauncher::Launch(Host()->Parent());
  TransitionEffectManager::ChangeState<MainScreenState>();
}

REGISTER(TitleScreenView)

}  // namespace game
