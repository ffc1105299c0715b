#pragma once

#include "engine/core/Callback.h"
#include "engine/core/EnumTable.h"

class Request;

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
  using Finished = engine::Callback<void(bool isEntered)>;

  SessionServer();

  // Begins anew, also while it runs.
  void Start(Finished finished);
  void Stop();

  // False when there is no connection. Throws ArgumentError when the request is too large to be sent at all.
  bool SendExtensionRequest(const std::string& name, const ::Request& request);
  bool SendPingPongRequest();
  // After a failure the next dials wait a little. Not if the player wants something.
  void EndPause();

  ServerState State() const { return m_ServerState; }
  // The player is in the game, but without a connection, or the server has fallen silent.
  bool IsReconnecting() const;
  // The player's state may be out of date: logs in again, unless that was less than a minute ago or a
  // battle is on. Then it waits for so long.
  void DoubtState() { m_IsStateInDoubt = true; }
  bool IsStateInDoubt() const { return m_IsStateInDoubt; }

  // The login has brought the player's state, or came to nothing: refused, or without a player. Then the next
  // endpoint is tried.
  void FinishLogin();
  void FailLogin(const std::string& reason);
  // The player is in the game.
  void FinishStart();

 private:
  ~SessionServer() override;

  void OnUpdate(int elapsed, int now);
  void Act();
  void SetState(ServerState state);
  void Pause(double seconds);  // then begin a new cycle of dials
  bool IsConnected() const;

  void Connect();
  void RetryConnect();
  void DropClient();
  void Login();
  void LoginAgain();
  void TellLanguage();
  void ConnectFail();
  void FailStart();
  void FinCall(bool isEntered);

  void OnConnection(const engine::ParameterObject& notice);
  void OnConnectionLost(const engine::ParameterObject& notice);
  void OnLogin(const engine::ParameterObject& notice);
  void OnExtensionResponse(const engine::ParameterObject& notice);

  engine::Pin<engine::SessionClient> m_Client;  // a new one for each dial
  ServerState m_ServerState = ServerState::SERVER_STATE_NOT_HAVE_CONNECT_INFO;
  double m_SecondsInState = 0;
  double m_LastUpdate = 0;
  int m_UpdateScheIndex = 0;  // 0 while it does not run
  Finished m_ConnectFinCallBack;

  // Until then a failure ends the session; after it, the session goes on trying, unless it is refused.
  bool m_IsStarted = false;
  bool m_IsStateInDoubt = false;
  bool m_IsRefused = false;  // by a server of this cycle
  int m_ToldLanguage = 0;    // by the last login
  double m_Pause = 0;        // before the next cycle, in seconds
};

}  // namespace game
