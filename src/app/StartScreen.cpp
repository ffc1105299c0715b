#include "app/StartScreen.h"

#include "data/ConfigConstants.h"
#include "data/ConfigurationManager.h"
#include "data/DataTableManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/io/Bundle.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/net/HttpRequest.h"
#include "engine/net/NetworkSecurity.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Root.h"
#include "foundation/AudioManager.h"
#include "foundation/LoggerHelper.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/SessionManager.h"
#include "net/WWWLoader.h"
#include "platform/TessilSDKDefinition.h"
#include "settings/LanguageManager.h"
#include "startup/AccountManager.h"
#include "startup/AssetBundleManager.h"
#include "startup/GameManager.h"
#include "ui/GameScreen.h"

using namespace engine;
using namespace game;

namespace app {

namespace {

constexpr const char* Publisher = "http://127.0.0.1:8180";
constexpr float SignInSeconds = 10;

// Errors of the whole game also go to the log file.
void StartLog() {
  LoggerHelper::Init();
  LoggerHelper::Mask(LogLevel::DEBUG | LogLevel::INFO | LogLevel::WARNING);
  Console::Subscribe(&LoggerHelper::ProcessExceptionReport);
}

// The sounds are recorded as loud as they should be heard.
void TurnSoundOn() {
  for (const char* volume :
       {ConfigConstants::PlayerSettingsMusicVolume, ConfigConstants::PlayerSettingsSoundVolume})
    if (!Preferences::Has(volume)) Preferences::Set(volume, 1.f);
}

void AddManagers() {
  SceneObject::Create("ConfigurationManager")->Add<ConfigurationManager>();
  SceneObject::Create("GameManager")->Add<GameManager>();
  MakeGameScreen();
}

void LoadDesign() {
  for (const char* bundle : {"extra_gamedata", "extra_movie", "extra_corvaletophud"})
    AssetBundleManager::Instance()->OnInitAssetBundleInfo(
        bundle, Bundle::Load(Files::PackageFolder() + "/" + bundle + ".bundle"));
  DataTableManager::LoadConfigData();
  LanguageManager::Instance()->Init();
}

}  // namespace

void StartGame() {
  if (GameManager::Instance()) return;
  StartLog();
  TurnSoundOn();
  AddManagers();
  LoadDesign();
}

void MakeStartScene() {
  StartGame();
  SceneObject* root = ui::Root::Create("Start")->Host();
  Instantiate("Start/StartScreen", root);
}

void StartScreen::OnStart() {
  NetworkSecurity::Settings().PlainSessionsOnLoopback = true;
  SessionManager::Instance()->ShowConnectServerFailDialog = Bind<&StartScreen::ShowFailure>(this);
  AudioManager::Instance()->PlayMusic(TitleMusic, false);
  AudioManager::Instance()->QueueMusic(MenuMusic, true);
  SignIn();
}

void StartScreen::OnDestroy() {
  if (SessionManager* session = SessionManager::Instance()) session->ShowConnectServerFailDialog = nullptr;
}

void StartScreen::SignIn() {
  if (IsDestroyed()) return;  // the player has gone on to the gallery
  Status->SetTerm("Start/Connecting");
  WWWLoader::Instance()->Load(std::string(Publisher) + "/account/login?deviceid=this-machine",
                              Bind<&StartScreen::OnSignedIn>(this), Bind<&StartScreen::OnSignInFailed>(this),
                              SignInSeconds);
}

void StartScreen::OnSignedIn(const HttpRequest& request) {
  Json account = Json::ParseOrEmpty(request.Body())["responseData"];
  Json server = account["serverInfo"];
  AccountManager::SetCurrentAccount({.Aid = account.Text("aid"),
                                     .DeviceId = account.Text("deviceId"),
                                     .Token = account.Text("token"),
                                     .LastServerId = server.Int("id")});
  for (const Json& endpoint : account["connectInfo"])
    DataManager::Instance()->CacheServerConnectInfo(endpoint.Text("ip"), endpoint.Ints("ports"));
  SessionManager::Instance()->ChooseServer(server.Text("zone"));
  SessionManager::Instance()->StartService(Bind<&StartScreen::OnConnected>(this));
}

void StartScreen::OnSignInFailed(const std::string& error) {
  Console::Log("The sign-in failed: " + error);
  if (!IsDestroyed()) ShowFailure({this, [this](int) { OnConnected(false); }});
}

void StartScreen::OnConnected(bool isLoggedIn) {
  if (isLoggedIn)
    StartRoutine(ShowPlayer());
  else
    SignIn();
}

void StartScreen::ShowFailure(Callback<void(int)> answer) {
  m_FailureSeen = std::move(answer);
  FailureBox->SetActive(true);
}

void StartScreen::OnTryAgain() {
  FailureBox->SetActive(false);
  std::exchange(m_FailureSeen, nullptr)(0);
}

Routine StartScreen::ShowPlayer() {
  while (TessilSDKDefinition::GameState() != EGameState::GAMING) co_await NextFrame();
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
