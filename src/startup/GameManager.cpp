#include "startup/GameManager.h"

#include "engine/core/Class.h"
#include "engine/core/Static.h"
#include "engine/io/Resources.h"
#include "foundation/AudioManager.h"
#include "foundation/EventManager.h"
#include "foundation/GameUtils.h"
#include "foundation/Managers.h"
#include "foundation/TimeManager.h"
#include "settings/I18NManager.h"
#include "settings/LocKey.h"

namespace game {

namespace {

// Not the manager's own: what is still under way when the game reloads asks for them, too.
engine::Static<std::unique_ptr<I18NManager>> texts;  // read when first asked for

}  // namespace

void GameManager::OnCreate() {
  GameManager* earlier = Instance();
  if (earlier != this) engine::DestroyNow(earlier->Host());
  Singleton::OnCreate();
  engine::World::KeepAcrossScenes(Host());
  *texts = nullptr;  // they may have changed since the last start

  Host()->Add<EventManager>();
  Host()->Add<TimeManager>();
  engine::SceneObject::Create("AudioManager", Host())->Add<AudioManager>();
  CreateManagers(Host());
}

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

std::string GameManager::GetText(LocKey key) {
  return GetText(engine::NameOf(key));
}

void GameManager::RequestMemoryClear() {
  if (Instance()) GameUtils::DelayFrameCall(Instance(), 1, &engine::Resources::UnloadUnused);
}

REGISTER(GameManager)

}  // namespace game
