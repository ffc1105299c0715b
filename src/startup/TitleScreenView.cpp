#include "startup/TitleScreenView.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/device/Device.h"
#include "engine/scene/Template.h"
#include "features/battleprep/BattleCommands.h"
#include "features/lobby/MainScreenView.h"
#include "features/tutorials/TutorialsUtils.h"
#include "foundation/AudioManager.h"
#include "foundation/VideoManager.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "startup/GameLauncher.h"
#include "ui/TransitionEffectManager.h"

namespace game {

namespace {

constexpr BattleId FirstBattle{BattleType::Story, 1, 1, 1};

void EnterLobby() {
  TransitionEffectManager::ChangeState<MainScreenState>(nullptr, {engine::Nobody, [] {
    TutorialsUtils::BroadcastCheckTutorialsTrigger(ETutorialsTriggerTiming::Login);
  }});
}

}  // namespace

engine::Static<bool> TitleScreenView::LobbyForNewPlayers;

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
  PlayerData::Get().Record<PlayerHistoryTracking>().ModifyTrackedInfo(TrackedInfoKey::TotalBootupTime, 1);
  if (PlayerData::Get().PlayerFarestBattleID() == FirstBattle && !*LobbyForNewPlayers)
    VideoManager::Instance()->PlayMainStoryMovie(FirstBattle.ChapterId,
                                                 engine::Bind<&TitleScreenView::StartFirstBattle>(this));
  else
    EnterLobby();
}

void TitleScreenView::StartFirstBattle() {
  constexpr size_t mostHeroes = 6;
  const auto& formations = PlayerData::Get().Formation();
  std::vector<int64_t> heroes = formations.begin()->second->HeroIDS;
  heroes.resize(std::min(heroes.size(), mostHeroes));
  StartBattle(FirstBattle, heroes)->CallOnFailure({engine::Nobody, &EnterLobby});
}

REGISTER(TitleScreenView)

}  // namespace game
