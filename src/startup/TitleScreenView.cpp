#include "startup/TitleScreenView.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/device/Device.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "features/battleprep/BattleCommands.h"
#include "features/lobby/MainScreenView.h"
#include "features/tutorials/TutorialsUtils.h"
#include "foundation/AudioManager.h"
#include "foundation/VideoManager.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "settings/LocKey.h"
#include "startup/GameLauncher.h"
#include "startup/update/VersionManager.h"
#include "ui/TransitionEffectManager.h"

namespace game {

namespace {

constexpr BattleId FirstBattle{BattleType::Story, 1, 1, 1};

void EnterLobby() {
  TransitionEffectManager::ChangeState<MainScreenState>(
      nullptr, {engine::Nobody,
                [] { TutorialsUtils::BroadcastCheckTutorialsTrigger(ETutorialsTriggerTiming::Login); }});
}

// Whoever is not let into it finds it in the lobby.
void StartFirstBattle() {
  constexpr size_t mostHeroes = 6;
  std::vector<int64_t> heroes = PlayerData::Get().Formation().begin()->second->HeroIDS;
  heroes.resize(std::min(heroes.size(), mostHeroes));
  StartBattle(FirstBattle, heroes)->CallOnFailure({engine::Nobody, &EnterLobby});
}

}  // namespace

engine::Static<bool> TitleScreenView::LobbyForNewPlayers;

void TitleScreenState::OnBackPressed() {
  engine::Device::Quit();
}

void TitleScreenView::Activate(AbstractGameState*) {
  AudioManager::Instance()->PlayMusic(TitleMusic, false);
  AudioManager::Instance()->QueueMusic(LobbyMusic, true);
  StartRoutine(Launch());  // reads the configuration at once
  Version->SetText(VersionManager::GetLocalBigVersion());
}

engine::Routine TitleScreenView::Launch() {
  co_await GameLauncher::Launch(Host()->Parent());
  Status->SetTerm(engine::NameOf(LocKey::UI_LOAD_STAGE_TITLE));
  co_await engine::NextFrame();  // which shows it: the next one takes long
  LetIn();
}

void TitleScreenView::LetIn() {
  PlayerData& player = PlayerData::Get();
  player.Record<PlayerHistoryTracking>().ModifyTrackedInfo(TrackedInfoKey::TotalBootupTime, 1);
  if (player.PlayerFarestBattleID() == FirstBattle && !*LobbyForNewPlayers)
    VideoManager::Instance()->PlayMainStoryMovie(FirstBattle.ChapterId, {engine::Nobody, &StartFirstBattle});
  else
    EnterLobby();
}

REGISTER(TitleScreenView)

}  // namespace game
