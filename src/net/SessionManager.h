#pragma once

#include <string_view>

#include "foundation/Singleton.h"
#include "net/SessionServer.h"

namespace game {

// The way to the game server for the rest of the game, which mostly uses it through Command::Send.
class SessionManager final : public Singleton<SessionManager> {
 public:
  // Counts from the next dial on.
  void ChooseServer(const std::string& zone);
  // Connects, logs in and enters the game. The callback hears whether it came to that.
  void StartService(SessionServer::Finished finished);
  // For the rest of the game.
  void StopService();
  bool HasService() const { return m_Server != nullptr; }

  bool SendExtensionRequest(const std::string& name, const ::Request& request);
  bool SendPingPongRequest();
  // The player waits for something.
  void EndPause();
  ServerState GetServerState() const;
  // The player is in the game, but the connection is lost, or seems to be.
  bool IsReconnecting() const;
  // The server may have done something that the game has not heard of: another login tells.
  void DoubtState();
  bool IsStateInDoubt() const;

  // --- The way into the game, after each login ---
  // The player's state has come, or it was of no use: then there is another login.
  void FinishLogin();
  void FailLogin(const std::string& reason);
  // The player is in the game.
  void FinishStart();

  // A push goes to its handler, anything else to the command that it answers.
  void HandleResponse(const std::string& name, std::string_view bytes);

  void OnCreate() override;
  void OnQuit() override { StopService(); }
  void OnDestroy() override { StopService(); }

 private:
  engine::Pin<SessionServer> m_Server;  // none once the game has quit
};

}  // namespace game
