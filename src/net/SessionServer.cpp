#include "net/SessionServer.h"

#include "base.pb.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/net/SessionClient.h"
#include "engine/scene/Battle.h"
#include "foundation/LoggerHelper.h"
#include "foundation/RandomUtil.h"
#include "foundation/TimeManager.h"
#include "login.pb.h"
#include "net/CommandManager.h"
#include "net/LoginCommand.h"
#include "net/SessionConnectorInfo.h"
#include "net/SessionManager.h"
#include "net/WWWLoader.h"
#include "platform/PlatformManager.h"
#include "settings/SettingUtil.h"
#include "startup/GameManager.h"
#include "ui/LoadingManager.h"

namespace game {

using engine::Bind;
using engine::Clock;
using engine::ParameterObject;

namespace {

// In seconds.
constexpr double UPDATE_TIME = 0.03;
constexpr double LONGEST_UPDATE = 1;
constexpr double SWITCH_IP_PORT_TIME = 3;
constexpr double LOGIN_TIME = 60;
constexpr double FIRST_PAUSE = 1;
// With 10 s between two pings and the moment that the notice waits, a silence is told within 15 s.
constexpr double SILENCE_UNTOLD = 4;
constexpr double LONGEST_PAUSE = 15;

// Another login now costs the player nothing.
bool IsQuiet() {
  return !engine::Battle::Current() && !CommandManager::Instance()->IsAnyUnderWay();
}

ParameterObject Packed(const google::protobuf::Message& message) {
  return ParameterObject().SetBytes("request", message.SerializeAsString());
}

}  // namespace

SessionServer::SessionServer() = default;
SessionServer::~SessionServer() = default;

void SessionServer::Start(Finished finished) {
  DropClient();
  m_ConnectFinCallBack = std::move(finished);
  m_IsStarted = false;
  LoadingManager::Instance()->ShowLoading(LoadingType::JOIN_GAME);
  Pause(0);
  // Its own measure of the 30 ms keeps replies coming while the game's time stands still.
  if (m_UpdateScheIndex == 0)
    m_UpdateScheIndex = TimeManager::Instance()->Register(Bind<&SessionServer::OnUpdate>(this), 0);
}

void SessionServer::Stop() {
  DropClient();
  TimeManager* time = TimeManager::Instance();
  if (int handle = std::exchange(m_UpdateScheIndex, 0); handle && time) time->Unregister(handle);
}

void SessionServer::SetState(ServerState state) {
  m_ServerState = state;
  m_SecondsInState = 0;
}

void SessionServer::OnUpdate(int, int) {
  double passed = Clock::RealTime() - m_LastUpdate;
  if (passed < UPDATE_TIME) return;
  m_LastUpdate += passed;
  // What the server tells of the time grows old while the machine sleeps.
  if (m_ServerState == ServerState::SERVER_STATE_LOGIN && passed > LOGIN_TIME) {
    DropClient();
    return Pause(0);
  }
  // After the machine slept, a long frame counts for little: answers that came meanwhile may not have been
  // read yet.
  passed = std::min(passed, LONGEST_UPDATE);
  m_SecondsInState += passed;
  // Replies and pushes are applied in here, in the order in which they came, before a loss is heard of.
  if (m_Client) m_Client->ProcessEvents();
  if (CommandManager* commands = CommandManager::Instance()) commands->GiveUpLate(passed);
  // One of them may have ended the game.
  if (!SessionManager::Instance()) return Stop();
  if (m_UpdateScheIndex != 0) Act();
}

void SessionServer::Act() {
  using enum ServerState;
  switch (m_ServerState) {
    case SERVER_STATE_NOT_HAVE_CONNECT_INFO:
      if (!SessionUtil::GetConnectInfo()) return FailStart();
      if (m_SecondsInState >= m_Pause) SetState(SERVER_STATE_HAVE_CONNECT_INFO);
      break;
    case SERVER_STATE_HAVE_CONNECT_INFO:
      return SetState(SERVER_STATE_NOT_CONNECT);
    case SERVER_STATE_NOT_CONNECT:
      return Connect();
    case SERVER_STATE_CONNECTING:
      if (m_SecondsInState >= SWITCH_IP_PORT_TIME) SetState(SERVER_STATE_CONNECTRETRY);
      break;
    case SERVER_STATE_CONNECTRETRY:
      return RetryConnect();
    case SERVER_STATE_CONNECT_SUCCESS:
      return Login();
    case SERVER_STATE_LOGIN:
      if (m_SecondsInState < LOGIN_TIME) break;
      SessionUtil::GetConnectInfo()->EndWithThisRound();
      return FailLogin("no answer");
    case SERVER_CONNECTED:
      if (!m_IsStarted && m_SecondsInState >= LOGIN_TIME) return ConnectFail();
      // Not during a battle: the loading screen would take its taps.
      if (m_IsStateInDoubt && m_SecondsInState >= LOGIN_TIME && !engine::Battle::Current())
        return LoginAgain();
      if (m_ToldLanguage != SettingUtil::GetPlayerLanguage() && IsQuiet()) return TellLanguage();
      return CommandManager::Instance()->SendWaitCommands();
    case SERVER_STATE_GETTING_CONNECT_INFO:
    case SERVER_CONNECT_FAIL:
      break;
  }
}

// --- Dialing ---

void SessionServer::Connect() {
  m_IsRefused = false;
  SessionUtil::GetConnectInfo()->ResetLoopTimes();
  RetryConnect();
}

void SessionServer::RetryConnect() {
  DropClient();
  SessionConnectorInfo& info = *SessionUtil::GetConnectInfo();
  if (info.IsCycleOver()) return ConnectFail();
  SessionConnectorInfo::Endpoint endpoint = info.DequeueConnectInfo();

  m_Client = engine::Make<engine::SessionClient>();
  m_Client->Connected += Bind<&SessionServer::OnConnection>(this);
  m_Client->ConnectionLost += Bind<&SessionServer::OnConnectionLost>(this);
  m_Client->LoggedIn += Bind<&SessionServer::OnLogin>(this);
  m_Client->ExtensionReceived += Bind<&SessionServer::OnExtensionResponse>(this);
  LoggerHelper::Info(endpoint.Ip + "_" + std::to_string(endpoint.Port));
  m_Client->Connect({.Host = endpoint.Ip, .Port = endpoint.Port, .Zone = info.Zone});
  SetState(ServerState::SERVER_STATE_CONNECTING);
}

void SessionServer::DropClient() {
  if (!m_Client) return;
  m_Client->Disconnect();
  m_Client = nullptr;
  if (CommandManager* commands = CommandManager::Instance()) commands->CacheUnreachedCommands();
}

void SessionServer::OnConnection(const ParameterObject& notice) {
  const bool* success = notice.FindBool("success");
  if (success && *success) {
    LoggerHelper::Info("onConnection :True");
    return SetState(ServerState::SERVER_STATE_CONNECT_SUCCESS);
  }
  const std::string* error = notice.FindText("error");
  LoggerHelper::Debug("onConnection error:" + (error ? *error : ""));
  SetState(ServerState::SERVER_STATE_CONNECTRETRY);
}

void SessionServer::OnConnectionLost(const ParameterObject&) {
  if (m_ServerState != ServerState::SERVER_CONNECTED || !m_IsStarted)
    return FailLogin("the connection was lost");
  LoggerHelper::Info("OnConnectionLost:");
  DropClient();
  // At most one login a second, where the connection is lost right after each.
  Pause(FIRST_PAUSE - m_SecondsInState);
}

void SessionServer::ConnectFail() {
  PlatformBase* platform = PlatformManager::CurPlatform();
  std::string address = platform ? platform->LoginDotUrl() : "";
  if (!address.empty()) WWWLoader::Instance()->Load(address, nullptr, nullptr, 10);

  if (!m_IsStarted) return FailStart();
  LoadingManager::Instance()->HideLoading(LoadingType::JOIN_GAME);
  // The way back in leads over the title, where he signs in anew. He may end his battle first.
  if (m_IsRefused && !engine::Battle::Current()) return GameManager::ReloadGame();
  // A random part, so that not all players come back at the same moment.
  Pause(std::clamp(m_Pause * 2, FIRST_PAUSE, LONGEST_PAUSE) * RandomUtil::Range(0.7f, 1.f));
}

void SessionServer::Pause(double seconds) {
  m_Pause = seconds;
  SetState(ServerState::SERVER_STATE_NOT_HAVE_CONNECT_INFO);
}

void SessionServer::EndPause() {
  if (m_ServerState == ServerState::SERVER_STATE_NOT_HAVE_CONNECT_INFO) m_Pause = 0;
}

// --- The way into the game ---

void SessionServer::Login() {
  SetState(ServerState::SERVER_STATE_LOGIN);
  try {
    ::Login login = BuildLogin();
    m_ToldLanguage = login.language();
    m_Client->Login("", "", SessionUtil::GetConnectInfo()->Zone, Packed(login));
  } catch (const std::exception& failure) {
    FailLogin(failure.what());
  }
}

// Shows the loading screen until the player's state is here, so that he doesn't repeat a command that was
// done already.
void SessionServer::LoginAgain() {
  LoadingManager::Instance()->ShowLoading(LoadingType::JOIN_GAME);
  DropClient();
  Pause(0);
}

// The server learns it from the login alone, and writes to the player in it. He notices nothing.
void SessionServer::TellLanguage() {
  DropClient();
  Pause(0);
}

void SessionServer::OnLogin(const ParameterObject& notice) {
  const bool* success = notice.FindBool("success");
  if (success && !*success) {
    m_IsRefused = true;
    return FailLogin("refused");
  }
  LoggerHelper::Info("login success");
}

void SessionServer::FinishLogin() {
  m_IsStateInDoubt = false;
  SetState(ServerState::SERVER_CONNECTED);
}

void SessionServer::FailLogin(const std::string& reason) {
  LoggerHelper::Error("login error: " + reason);
  DropClient();
  SetState(ServerState::SERVER_STATE_CONNECTRETRY);
}

void SessionServer::FinishStart() {
  m_IsStarted = true;
  LoadingManager::Instance()->HideLoading(LoadingType::JOIN_GAME);
  FinCall(true);
}

void SessionServer::FailStart() {
  DropClient();
  SetState(ServerState::SERVER_CONNECT_FAIL);
  // Takes the loading screen away, as the player has to answer a question now.
  LoadingManager::Instance()->HideLoading(LoadingType::JOIN_GAME);
  CommandManager::Instance()->GiveUpAll();
  FinCall(false);
}

void SessionServer::FinCall(bool isEntered) {
  if (Finished finished = std::exchange(m_ConnectFinCallBack, {}))
    engine::Guarded([&] { finished(isEntered); });
}

// --- Messages ---

bool SessionServer::IsConnected() const {
  return m_ServerState == ServerState::SERVER_CONNECTED && m_Client && m_Client->IsConnected();
}

bool SessionServer::IsReconnecting() const {
  bool isSilent = m_Client && m_Client->Silence() > SILENCE_UNTOLD;
  return m_IsStarted && (isSilent || m_ServerState != ServerState::SERVER_CONNECTED);
}

bool SessionServer::SendExtensionRequest(const std::string& name, const ::Request& request) {
  if (!IsConnected()) return false;
  m_Client->Extension(name, Packed(request));
  return true;
}

bool SessionServer::SendPingPongRequest() {
  if (!IsConnected()) return false;
  m_Client->Ping();
  return true;
}

void SessionServer::OnExtensionResponse(const ParameterObject& notice) {
  SessionManager* manager = SessionManager::Instance();
  if (!manager) return Stop();
  const std::string* name = notice.FindText("cmd");
  const ParameterObject* parameters = notice.FindObject("params");
  const std::string* bytes = parameters ? parameters->FindBytes("response") : nullptr;
  if (!name || !bytes) return LoggerHelper::Error("The server sent a message without a name or content");
  try {
    manager->HandleResponse(*name, *bytes);
  } catch (...) {
    LoggerHelper::Except(std::current_exception(), "The message " + *name + " is lost");
  }
}

}  // namespace game
