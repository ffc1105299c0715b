/*
 * Brings up the managers on one host that survives scene changes, and takes them down for a
 * reload. ReloadGame destroys that host and queues the first scene; a new manager's OnCreate then
 * drops the old texts, and whoever asks next has them read again. The texts and the wish to reset
 * lie outside the object, so they can be reached while no manager lives.
 */
#include "startup/GameManager.h"

#include "engine/core/Class.h"
#include "engine/core/Static.h"
#include "engine/device/MainThreadQueue.h"
#include "engine/draw/Screen.h"
#include "engine/io/Resources.h"
#include "foundation/AudioManager.h"
#include "foundation/EventManager.h"
#include "foundation/GameUtils.h"
#include "foundation/InterfaceUtils.h"
#include "foundation/Managers.h"
#include "foundation/TimeManager.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/UnitInventoryItem.h"
#include "settings/I18NManager.h"
#include "settings/LocKey.h"
#include "ui/DialogManager.h"
#include "ui/GameStateManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

// Not the manager's own: what is still under way when the game reloads asks for them, too.
engine::Static<std::unique_ptr<I18NManager>> texts;  // read when first asked for
// Outlasts a reload, since OnCreate clears only the texts, but is kept in memory alone.
engine::Static<bool> shouldResetPlayer;

}  // namespace

void GameManager::OnCreate() {
  GameManager* earlier = Instance();
  // At once rather than with Destroy, so that the old managers are gone before new ones are added
  // below.
  if (earlier != this) engine::DestroyNow(earlier->Host());
  Singleton::OnCreate();
  engine::World::KeepAcrossScenes(Host());
  *texts = nullptr;  // they may have changed since the last start

  for (auto upright : {engine::Orientation::Portrait, engine::Orientation::PortraitUpsideDown})
    engine::Screen::Allow(upright, false);
  engine::Screen::SetSleepTimeout(60);

  // The listener registered at the end needs the event bus, so this comes before it.
  Host()->Add<EventManager>();
  Host()->Add<TimeManager>();
  engine::SceneObject::Create("AudioManager", Host())->Add<AudioManager>();
  InterfaceUtils::StartActivityIndicator();
  CreateManagers(Host());
  InterfaceUtils::StopActivityIndicator();
  EventManager::AddListener<InsufficientUnitsEvent, &GameManager::OnUnitsRequired>(this);
}

// The pointer holds only until the next manager's OnCreate, which deletes the texts; callers
// should ask again rather than keep it.
game::I18NManager* GameManager::I18NManager() {
  if (!*texts) {
    *texts = std::make_unique<game::I18NManager>();
    (*texts)->ProcessLocData(game::I18NManager::GetLocAssetForCurrentLocale());
  }
  return texts->get();
}

std::string GameManager::GetText(const std::string& key) {
  return I18NManager()->GetText(key);
}

// The enumerator's name is the key of the text, so renaming one changes which text is found.
std::string GameManager::GetText(LocKey key) {
  return GetText(engine::NameOf(key));
}

void GameManager::ReloadGame() {
  if (GameStateManager* states = GameStateManager::Instance()) Destroy(states->Host());
  if (GameManager* manager = Instance()) Destroy(manager->Host());
  // Queued, so that the scene isn't loaded in the middle of the caller, which may belong to one of
  // the hosts just destroyed.
  engine::MainThreadQueue::Add([] { engine::World::LoadScene(0); });
}

void GameManager::ResetPlayerOnStart() {
  *shouldResetPlayer = true;
}

bool GameManager::ShouldResetPlayerOnStart() {
  return *shouldResetPlayer;
}

// Before login there is no player, and the change of focus is ignored.
void GameManager::OnFocus(bool hasFocus) {
  PlayerData* player = DataManager::NativePlayerData();
  if (!player) return;
  auto& history = player->Record<PlayerHistoryTracking>();
  hasFocus ? history.StartRecodingPlayTime() : history.StopRecordingPlayTime();
}

void GameManager::OnUnitsRequired(const InsufficientUnitsEvent&) {
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::ONE,
                                                     engine::NameOf(LocKey::UI_ERROR_INSUFFICIENT_CARDS));
}

// Without a manager nothing is freed, as the delayed call is tied to it.
void GameManager::RequestMemoryClear() {
  if (Instance()) GameUtils::DelayFrameCall(Instance(), 1, &engine::Resources::UnloadUnused);
}

REGISTER(GameManager)

}  // namespace game
