#pragma once

#include "engine/core/Callback.h"
#include "engine/core/EnumTable.h"
#include "protocol/MessageNames.h"

namespace engine {
class ParameterObject;
class SessionClient;
}  // namespace engine

namespace game {

ENUM(ServerState, SERVER_STATE_NOT_HAVE_CONNECT_INFO, SERVER_STATE_GETTING_CONNECT_INFO,
     SERVER_STATE_HAVE_CONNECT_INFO, SERVER_STATE_NOT_CONNECT, SERVER_STATE_CONNECTING,
     SERVER_STATE_CONNECTRETRY, SERVER_STATE_CONNECT_SUCCESS, SERVER_STATE_LOGIN, SERVER_CONNECTED,
     SERVER_CONNECT_FAIL);

// The connection to the game server: dials the endpoints one after the other, logs in, and does it again
// whenever the connection is lost. SessionManager is its face to the rest of the game.
class SessionServer final : public engine::Counted {
 public:
  using Finished = engine::Callback<void(bool isLoggedIn)>;

  SessionServer();

  // Begins anew, also while it runs.
  void Start(Finished finished);
  void Stop();

  // False when there is no connection.
  bool SendExtensionRequest(const std::string& name, const ::Request& request);
  bool SendPingPongRequest();

  ServerState State() const { return m_ServerState; }

  // The login came to nothing: refused, not answered, or without a player. The next endpoint is tried.
  void FailLogin(const std::string& reason);

 private:
  ~SessionServer() override;

  void OnUpdate(int elapsed, int now);
  void Act();
  void End();
  void SetState(ServerState state);
  double SecondsInState() const;
  bool IsConnected() const;

  bool Connect();
  bool RetryConnect();
  void DropClient();
  void Login();
  void ConnectFail();
  void ReportFailure();
  void FinCall(bool isLoggedIn);

  void OnConnection(const engine::ParameterObject& notice);
  void OnConnectionLost(const engine::ParameterObject& notice);
  void OnLogin(const engine::ParameterObject& notice);
  void OnExtensionResponse(const engine::ParameterObject& notice);

  engine::Pin<engine::SessionClient> m_Client;  // a new one for each dial
  ServerState m_ServerState = ServerState::SERVER_STATE_NOT_HAVE_CONNECT_INFO;
  double m_StateStart = 0;
  double m_LastUpdate = 0;
  int m_UpdateScheIndex = 0;  // 0 while it does not run
  Finished m_ConnectFinCallBack;

  // Until then a failure ends the session; after it, the session goes on trying.
  bool m_OnceLoggedIn = false;
  double m_Pause = 0;      // after the last failed cycle, in seconds
  double m_NextCycle = 0;  // not before this time
};

}  // namespace game
