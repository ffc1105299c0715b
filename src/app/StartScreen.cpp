#include "app/StartScreen.h"

#include "data/ConfigurationManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/net/NetworkSecurity.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Root.h"
#include "foundation/LoggerHelper.h"
#include "model/PlayerData.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/ErrorReport.h"
#include "startup/GameLauncher.h"
#include "startup/GameManager.h"
#include "ui/GameScreen.h"

using namespace engine;
using namespace game;

namespace app {

namespace {

// Errors of the whole game also go to the log file, and to the publisher.
void StartLog() {
  LoggerHelper::Init();
  LoggerHelper::Mask(LogLevel::DEBUG | LogLevel::INFO | LogLevel::WARNING);
  Console::Subscribe(&LoggerHelper::ProcessExceptionReport);
  ErrorReport::Start();
}

void AddManagers() {
  SceneObject::Create("ConfigurationManager")->Add<ConfigurationManager>();
  SceneObject::Create("GameManager")->Add<GameManager>();
  MakeGameScreen();
}

}  // namespace

void MakeStartScene() {
  if (!GameManager::Instance()) {
    StartLog();
    AddManagers();
  }
  SceneObject* root = ui::Root::Create("Start")->Host();
  Instantiate("Start/StartScreen", root);
}

Routine StartScreen::Launch() {
  NetworkSecurity::Settings().PlainSessionsOnLoopback = true;
  if (TessilSDKDefinition::GameState() != EGameState::GAMING) co_await GameLauncher::Launch(Host()->Parent());
  ShowPlayer();
}

void StartScreen::ShowPlayer() {
  const PlayerData& player = PlayerData::Get();
  Status->SetTerm("Start/TapToPlay");
  PlayerName->SetText(player.Nickname());
  Level->SetParameter("Level", ToText(player.PlayerLevel()));
  Gold->SetText(Format("{0:n0}", player.GetAmount(PlayerDataKey::Gold)));
  Gems->SetText(Format("{0:n0}", player.GetAmount(PlayerDataKey::Diamond)));
  Player->SetActive(true);
}

void StartScreen::OnOpenGallery() {
  World::LoadScene("Gallery");
}

REGISTER(StartScreen)

}  // namespace app
