#include "startup/TitleScreenView.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/device/Device.h"
#include "engine/io/Json.h"
#include "engine/net/HttpRequest.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "features/lobby/MainScreenView.h"
#include "foundation/AudioManager.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/SessionManager.h"
#include "net/WWWLoader.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"
#include "ui/TransitionEffectManager.h"

using namespace engine;

namespace game {

namespace {

constexpr const char* Publisher = "http://127.0.0.1:8180";
constexpr float SignInSeconds = 10;

}  // namespace

void TitleScreenState::OnBackPressed() {
  Device::Quit();
}

void TitleScreenView::Activate(AbstractGameState*) {
  SessionManager::Instance()->ShowConnectServerFailDialog = Bind<&TitleScreenView::ShowFailure>(this);
  AudioManager::Instance()->PlayMusic(TitleMusic, false);
  AudioManager::Instance()->QueueMusic(LobbyMusic, true);
  SignIn();
}

void TitleScreenView::Cleanup(AbstractGameState*) {
  SessionManager::Instance()->ShowConnectServerFailDialog = nullptr;
}

void TitleScreenView::SignIn() {
  Status->SetTerm("Start/Connecting");
  WWWLoader::Instance()->Load(std::string(Publisher) + "/account/login?deviceid=this-machine",
                              Bind<&TitleScreenView::OnSignedIn>(this),
                              Bind<&TitleScreenView::OnSignInFailed>(this), SignInSeconds);
}

void TitleScreenView::OnSignedIn(const HttpRequest& request) {
  Json account = Json::ParseOrEmpty(request.Body())["responseData"];
  Json server = account["serverInfo"];
  AccountManager::SetCurrentAccount({.Aid = account.Text("aid"),
                                     .DeviceId = account.Text("deviceId"),
                                     .Token = account.Text("token"),
                                     .LastServerId = server.Int("id")});
  for (const Json& endpoint : account["connectInfo"])
    DataManager::Instance()->CacheServerConnectInfo(endpoint.Text("ip"), endpoint.Ints("ports"));
  SessionManager::Instance()->ChooseServer(server.Text("zone"));
  SessionManager::Instance()->StartService(Bind<&TitleScreenView::OnConnected>(this));
}

void TitleScreenView::OnSignInFailed(const std::string& error) {
  Console::Log("The sign-in failed: " + error);
  if (!IsDestroyed()) ShowFailure({this, [this](int) { OnConnected(false); }});
}

void TitleScreenView::OnConnected(bool isLoggedIn) {
  if (isLoggedIn)
    StartRoutine(ShowPlayer());
  else
    SignIn();
}

void TitleScreenView::ShowFailure(Callback<void(int)> answer) {
  m_FailureSeen = std::move(answer);
  FailureBox->SetActive(true);
}

void TitleScreenView::OnTryAgain() {
  FailureBox->SetActive(false);
  std::exchange(m_FailureSeen, nullptr)(0);
}

Routine TitleScreenView::ShowPlayer() {
  while (TessilSDKDefinition::GameState() != EGameState::GAMING) co_await NextFrame();
  const PlayerData& player = PlayerData::Get();
  Status->SetTerm("Start/TapToPlay");
  PlayerName->SetText(player.Nickname());
  Level->SetParameter("Level", ToText(player.PlayerLevel()));
  Gold->SetText(Format("{0:n0}", player.GetAmount(PlayerDataKey::Gold)));
  Gems->SetText(Format("{0:n0}", player.GetAmount(PlayerDataKey::Diamond)));
  Player->SetActive(true);
}

void TitleScreenView::OnPlay() {
  if (Player->IsActive()) TransitionEffectManager::ChangeState<MainScreenState>();
}

REGISTER(TitleScreenView)

}  // namespace game
