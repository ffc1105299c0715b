#include "startup/TitleScreenView.h"

#include "battle/modes/BattleCommands.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/device/Device.h"
#include "engine/draw/Atlas.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/TweenWidget.h"
#include "features/mainscreen/MainScreenView.h"
#include "foundation/AudioManager.h"
#include "foundation/VideoManager.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "startup/GameLauncher.h"
#include "startup/update/VersionManager.h"
#include "ui/ScreenNews.h"

namespace game {

namespace {

constexpr BattleId FirstBattle{BattleType::Story, 1, 1, 1};

bool IsInFirstBattle() {
  return PlayerData::Get().PlayerFarestBattleID() == FirstBattle && !*TitleScreenView::LobbyForNewPlayers;
}

void EnterLobby() {
  GameStateManager::SwitchToState<MainScreenState>(
      {.OnDone = [] { OnScreenNews()(ScreenNews::GameEntered); }});
}

// Enters the first battle, or the lobby if the server refuses it.
void StartFirstBattle() {
  constexpr size_t mostHeroes = 6;
  std::vector<int64_t> heroes = PlayerData::Get().Formation().begin()->second->HeroIDS;
  heroes.resize(std::min(heroes.size(), mostHeroes));
  StartBattle(FirstBattle, heroes, {engine::Nobody, &EnterLobby});
}

}  // namespace

engine::Static<bool> TitleScreenView::LobbyForNewPlayers;

void TitleScreenState::OnBackPressed() {
  engine::Device::Quit();
}

void TitleScreenView::Activate(AbstractGameState*) {
  StartRoutine(Launch());  // reads the configuration at once
  Version->SetText(VersionManager::GetLocalBigVersion());
  StartRoutine(Appear());
}

engine::Routine TitleScreenView::Appear() {
  constexpr float soon = 1, fading = 0.2f;
  co_await engine::RealSeconds(soon);
  engine::ui::TweenAlpha::Begin(Host(), fading, 1);
  AudioManager::Instance()->PlayMusic(TitleMusic, false);
  AudioManager::Instance()->QueueMusic(LobbyMusic, true);
}

engine::Routine TitleScreenView::Launch() {
  engine::RoutineHandle lobby = StartRoutine(PrepareLobby());  // while the server answers
  co_await GameLauncher::Launch(Host()->Parent());
  Status->SetTerm("UI_LOAD_STAGE_TITLE");
  if (!IsInFirstBattle()) {
    Loading->SetActive(true);
    co_await lobby;
  }
  LetIn();
}

// Loads the drawings one by one, with frames in between, as the picture would otherwise stand still.
engine::Routine TitleScreenView::PrepareLobby() {
  for (size_t i = 0; i < LobbyDrawings.size(); ++i) {
    LoadBar->SetValue(static_cast<float>(i) / static_cast<float>(LobbyDrawings.size()));
    Percent->SetText(engine::ToText(LoadBar->Value(), "0%"));
    do co_await engine::NextFrame();
    while (engine::Texture::AreFilesBeingRead());
    LobbyDrawings[i]->Texture()->Prepare();
  }
}

void TitleScreenView::LetIn() {
  PlayerData& player = PlayerData::Get();
  player.Record<PlayerHistoryTracking>().ModifyTrackedInfo(TrackedInfoKey::TotalBootupTime, 1);
  if (IsInFirstBattle())
    VideoManager::Instance()->PlayMainStoryMovie(FirstBattle.ChapterId, {engine::Nobody, &StartFirstBattle});
  else
    EnterLobby();
}

REGISTER(TitleScreenView)

}  // namespace game
