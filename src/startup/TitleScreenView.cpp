#include "startup/TitleScreenView.h"

#include "battle/modes/BattleCommands.h"
#include "data/AssetBundleManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/device/Device.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/mainscreen/MainScreenView.h"
#include "foundation/AudioManager.h"
#include "foundation/VideoManager.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "settings/LocKey.h"
#include "startup/GameLauncher.h"
#include "startup/update/VersionManager.h"
#include "ui/ScreenNews.h"
#include "ui/TransitionEffectManager.h"

namespace game {

namespace {

constexpr BattleId FirstBattle{BattleType::Story, 1, 1, 1};

bool IsInFirstBattle() {
  return PlayerData::Get().PlayerFarestBattleID() == FirstBattle && !*TitleScreenView::LobbyForNewPlayers;
}

// All that the main screen is drawn with.
std::vector<engine::Texture*> FindLobbyTextures() {
  const std::string stage = engine::Format("Stage_{0:000}", PlayerData::Get().CurChapterID);
  std::vector<engine::Texture*> textures;
  for (const engine::SceneObject* original :
       {AssetBundleManager::FindTemplate("extra_screen", "MainScreenView"),
        AssetBundleManager::FindTemplate("extra_corvaletophud", "MainScreenTopHud"),
        AssetBundleManager::FindTemplate("extra_mainstage", stage)}) {
    if (!original) continue;
    for (const auto* sprite : original->GetAllInTree<engine::ui::Sprite>(engine::Include::Inactive))
      if (const engine::Sprite* image = sprite->Image();
          image && !std::ranges::count(textures, image->Texture()))
        textures.push_back(image->Texture());
  }
  return textures;
}

void EnterLobby() {
  TransitionEffectManager::ChangeState<MainScreenState>(nullptr,
                                                        [] { OnScreenNews()(ScreenNews::GameEntered); });
}

// Whoever is not let into it finds it in the lobby.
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
  AudioManager::Instance()->PlayMusic(TitleMusic, false);
  AudioManager::Instance()->QueueMusic(LobbyMusic, true);
  StartRoutine(Launch());  // reads the configuration at once
  Version->SetText(VersionManager::GetLocalBigVersion());
}

engine::Routine TitleScreenView::Launch() {
  co_await GameLauncher::Launch(Host()->Parent());
  Status->SetTerm(engine::NameOf(LocKey::UI_LOAD_STAGE_TITLE));
  if (!IsInFirstBattle()) co_await PrepareLobby();
  LetIn();
}

// All at once, it would keep the picture still for a while.
engine::Routine TitleScreenView::PrepareLobby() {
  std::vector<engine::Texture*> textures = FindLobbyTextures();
  Loading->SetActive(true);
  for (size_t i = 0; i < textures.size(); ++i) {
    LoadBar->SetValue(static_cast<float>(i) / static_cast<float>(textures.size()));
    Percent->SetText(engine::ToText(static_cast<int>(LoadBar->Value() * 100)) + " %");
    co_await engine::NextFrame();
    textures[i]->Prepare();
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
