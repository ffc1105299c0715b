#include "app/StartScene.h"

#include "data/ConfigurationManager.h"
#include "engine/net/NetworkSecurity.h"
#include "startup/GameManager.h"
#include "startup/GameStateManager.h"
#include "startup/TitleScreenView.h"
#include "ui/GameScreen.h"

using namespace engine;
using namespace game;

namespace app {

namespace {

void AddManagers() {
  SceneObject::Create("ConfigurationManager")->Add<ConfigurationManager>();
  SceneObject::Create("GameManager")->Add<GameManager>();
  MakeGameScreen();
}

}  // namespace

void MakeStartScene() {
  NetworkSecurity::Settings().PlainSessionsOnLoopback = true;
  AddManagers();
  GameStateManager::SwitchToState<TitleScreenState>();
}

}  // namespace app
