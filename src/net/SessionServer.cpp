#include "net/SessionServer.h"

#include "base.pb.h"
#include "engine/core/Clock.h"
#include "engine/net/SessionClient.h"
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
#include "startup/LoadingManager.h"

namespace game {

using engine::Bind;
using engine::Clock;
using engine::ParameterObject;

namespace {

// In seconds.
constexpr double UPDATE_TIME = 0.03;
constexpr double SWITCH_IP_PORT_TIME = 3;
constexpr double LOGIN_TIME = 10;
constexpr double FIRST_PAUSE = 1;
constexpr double LONGEST_PAUSE = 60;

ParameterObject Packed(const google::protobuf::Message& message) {
  return ParameterObject().SetBytes("request", message.SerializeAsString());
}

void HideJoinGame() {
  LoadingManager::Instance()->HideLoading(LoadingType::JOIN_GAME);
}

}  // namespace

SessionServer::SessionServer() = default;
SessionServer::~SessionServer() = default;

void SessionServer::Start(Finished finished) {
  DropClient();
  m_ConnectFinCallBack = std::move(finished);
  m_NextCycle = 0;
  SetState(ServerState::SERVER_STATE_NOT_HAVE_CONNECT_INFO);
  // Its own measure of the 30 ms keeps replies coming while the game's time stands still.
  if (m_UpdateScheIndex == 0)
    m_UpdateScheIndex = TimeManager::Instance()->Register(Bind<&SessionServer::OnUpdate>(this), 0);
}

void SessionServer::Stop() {
  DropClient();
  TimeManager* time = TimeManager::Instance();
  if (int handle = std::exchange(m_UpdateScheIndex, 0); handle && time) time->Unregister(handle);
}

void SessionServer::End() {
  HideJoinGame();
  Stop();
}

void SessionServer::SetState(ServerState state) {
  m_ServerState = state;
  m_StateStart = Clock::RealTime();
}

double SessionServer::SecondsInState() const {
  return Clock::RealTime() - m_StateStart;
}

void SessionServer::OnUpdate(int, int) {
  if (Clock::RealTime() - m_LastUpdate < UPDATE_TIME) return;
  m_LastUpdate = Clock::RealTime();
  CommandManager::Instance()->HideOldSpinners();
  // Replies and pushes are applied in here, in the order in which they came, before a loss is heard of.
  if (m_Client) m_Client->ProcessEvents();
  // One of them may have ended the game.
  if (!SessionManager::Instance()) return Stop();
  if (m_UpdateScheIndex != 0) Act();
}

void SessionServer::Act() {
  using enum ServerState;
  switch (m_ServerState) {
    case SERVER_STATE_NOT_HAVE_CONNECT_INFO:
      if (!SessionUtil::GetConnectInfo()) return End();
      if (Clock::RealTime() >= m_NextCycle) SetState(SERVER_STATE_HAVE_CONNECT_INFO);
      break;
    case SERVER_STATE_HAVE_CONNECT_INFO:
      return SetState(SERVER_STATE_NOT_CONNECT);
    case SERVER_STATE_NOT_CONNECT:
      return Connect() ? SetState(SERVER_STATE_CONNECTING) : ConnectFail();
    case SERVER_STATE_CONNECTING:
      if (SecondsInState() >= SWITCH_IP_PORT_TIME) SetState(SERVER_STATE_CONNECTRETRY);
      break;
    case SERVER_STATE_CONNECTRETRY:
      return RetryConnect() ? SetState(SERVER_STATE_CONNECTING) : ConnectFail();
    case SERVER_STATE_CONNECT_SUCCESS:
      HideJoinGame();
      return Login();
    case SERVER_STATE_LOGIN:
      if (SecondsInState() >= LOGIN_TIME) FailLogin("no answer");
      break;
    case SERVER_CONNECTED:
      return CommandManager::Instance()->SendWaitCommands();
    case SERVER_CONNECT_FAIL:
      return End();
    case SERVER_STATE_GETTING_CONNECT_INFO:
      break;
  }
}

// --- Dialing ---

bool SessionServer::Connect() {
  SessionUtil::GetConnectInfo()->ResetLoopTimes();
  return RetryConnect();
}

bool SessionServer::RetryConnect() {
  DropClient();
  HideJoinGame();
  SessionConnectorInfo& info = *SessionUtil::GetConnectInfo();
  if (info.IsCycleOver()) return false;
  SessionConnectorInfo::Endpoint endpoint = info.DequeueConnectInfo();
  if (endpoint.Ip.empty()) return false;

  m_Client = engine::Make<engine::SessionClient>();
  m_Client->Connected += Bind<&SessionServer::OnConnection>(this);
  m_Client->ConnectionLost += Bind<&SessionServer::OnConnectionLost>(this);
  m_Client->LoggedIn += Bind<&SessionServer::OnLogin>(this);
  m_Client->ExtensionReceived += Bind<&SessionServer::OnExtensionResponse>(this);
  LoggerHelper::Info(endpoint.Ip + "_" + std::to_string(endpoint.Port));
  m_Client->Connect({.Host = endpoint.Ip, .Port = endpoint.Port, .Zone = info.Zone});
  LoadingManager::Instance()->ShowLoading(LoadingType::JOIN_GAME);
  return true;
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
  if (m_ServerState != ServerState::SERVER_CONNECTED) return FailLogin("the connection was lost");
  LoggerHelper::Info("OnConnectionLost:");
  DropClient();
  // Where each login is followed by a loss, there is one a second at most.
  m_NextCycle = m_StateStart + FIRST_PAUSE;
  SetState(ServerState::SERVER_STATE_NOT_HAVE_CONNECT_INFO);
}

void SessionServer::ConnectFail() {
  ReportFailure();
  if (m_OnceLoggedIn) {
    m_Pause = std::clamp(m_Pause * 2, FIRST_PAUSE, LONGEST_PAUSE);
    // Players who lost the server together don't come back together.
    m_NextCycle = Clock::RealTime() + m_Pause * RandomUtil::Range(0.8f, 1.2f);
    SetState(ServerState::SERVER_STATE_NOT_HAVE_CONNECT_INFO);
  } else {
    SetState(ServerState::SERVER_CONNECT_FAIL);
    if (auto showDialog = SessionManager::Instance()->ShowConnectServerFailDialog)
      showDialog({engine::Nobody, [self = engine::Pin<SessionServer>(this)](int) { self->FinCall(false); }});
    else
      FinCall(false);
  }
}

void SessionServer::ReportFailure() {
  PlatformBase* platform = PlatformManager::CurPlatform();
  std::string address = platform ? platform->LoginDotUrl() : "";
  if (!address.empty()) WWWLoader::Instance()->Load(address, nullptr, nullptr, 10);
}

void SessionServer::FinCall(bool isLoggedIn) {
  Finished finished = std::exchange(m_ConnectFinCallBack, {});
  if (!finished) return;
  try {
    finished(isLoggedIn);
  } catch (...) {
    LoggerHelper::Except(std::current_exception());
  }
}

// --- Login ---

void SessionServer::Login() {
  SetState(ServerState::SERVER_STATE_LOGIN);
  try {
    ::Login login = BuildLogin();
    m_Client->Login("", "", SessionUtil::GetConnectInfo()->Zone, Packed(login));
  } catch (const std::exception& failure) {
    FailLogin(failure.what());
  }
}

void SessionServer::OnLogin(const ParameterObject& notice) {
  const bool* success = notice.FindBool("success");
  if (success && !*success) return FailLogin("refused");
  m_OnceLoggedIn = true;
  m_Pause = 0;
  SetState(ServerState::SERVER_CONNECTED);
  HideJoinGame();
  LoggerHelper::Info("login success");
  FinCall(true);
}

void SessionServer::FailLogin(const std::string& reason) {
  LoggerHelper::Error("login error: " + reason);
  DropClient();
  SetState(ServerState::SERVER_STATE_CONNECTRETRY);
}

// --- Messages ---

bool SessionServer::IsConnected() const {
  return m_ServerState == ServerState::SERVER_CONNECTED && m_Client && m_Client->IsConnected();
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
  if (name && bytes)
    manager->HandleResponse(*name, *bytes);
  else
    LoggerHelper::Error("The server sent a message without a name or content");
}

}  // namespace game
