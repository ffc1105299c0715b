#pragma once

#include "engine/core/EnumTable.h"
#include "engine/core/Random.h"
#include "engine/net/HttpServer.h"
#include "engine/net/ServerSocket.h"
#include "server/Players.h"

namespace server {

// What the server does wrong on purpose. Except for the delay, each is a share of its answers, from 0 to 1.
struct Faults {
  double Delay = 0;   // in seconds
  double Cut = 0;     // the connection ends in the middle of the answer
  double Repeat = 0;  // it comes twice
  double Drop = 0;    // it never comes
  double Refuse = 0;  // the login, or the command, is refused
  std::string Only;   // the command that all this concerns, or "login" or "ping"; everything when it is empty
  int Code = 5002;    // of a refusal

  bool Concern(const std::string& name) const { return Only.empty() || Only == name; }
};

// What a bad line does to each command, until it has been done once. After each failure the line works for
// two seconds.
ENUM(BadLine, None,
     Lost,        // it breaks before the server gets the command
     Unanswered,  // it breaks when the server has done it
     Doubled);    // it brings the command twice

struct ServerSettings {
  // Of the session and of the publisher; 0 takes a free one.
  int Port = 0, HttpPort = 0;
  // Without one, nothing is kept.
  std::string SaveFile;
};

// The game server and the services of its publisher, for programs on this machine.
class SampleServer {
 public:
  static constexpr const char* Zone = "Sample";
  static constexpr int ServerId = 1;

  explicit SampleServer(const ServerSettings& settings = {});

  int Port() const { return m_Port; }
  // "http://127.0.0.1:4711"
  const std::string& PublisherAddress() const { return m_Publisher.Address(); }

  Players& AllPlayers() { return m_Players; }
  Faults Misbehave;
  BadLine Line = BadLine::None;
  // Before and after its work on each message: the game of a test may have other design tables than it.
  engine::Callback<> WorkBegins, WorkEnds;
  std::string Maintenance;  // what players are told while nobody gets in; empty lets them

  // Sends what was pushed to players outside of an answer.
  void SendPushes();
  // Ends all connections.
  void Disconnect();
  // Is gone for so many seconds.
  void Restart(double secondsAway);

  // The commands that were done, and those that the bad line has hit.
  std::set<std::string> Done, Hits;

  // How many logins have succeeded, how many commands were done, how often one of them came again, and how
  // many pings came.
  int Logins = 0, Commands = 0, Repeats = 0, Pings = 0;

 private:
  void Listen();
  void OnMessage(int connection, const engine::SessionMessage& message);
  void Handle(int connection, const engine::SessionMessage& message);
  void OnLogin(int connection, const engine::ParameterObject& parameters);
  void Admit(int connection, Player& player);
  void Leave(int connection);
  // While the player is there.
  void PassTime(Player& player);
  void OnCommand(int connection, const engine::ParameterObject& parameters);
  ::Response Do(Player& player, const std::string& name, const ::Request& request);
  // What happens to a command that has just come.
  BadLine Hit(const std::string& name, int seqId);
  void HangUp(int connection);
  void SendAnswer(int connection, const std::string& name, const ::Response& answer);
  // Whether an answer suffers one of the faults.
  bool Happens(double Faults::*fault, const std::string& name);
  // Does the work, after the delay if there is one.
  void Delayed(const std::string& name, const std::function<void()>& work);

  engine::HttpServer::Answer OnQuestion(const engine::HttpServer::Question& question);

  int m_Port;
  engine::HttpServer m_Publisher;  // before the players: whoever owns the port owns the save file
  Players m_Players;
  std::shared_ptr<engine::ServerSocket> m_Socket;  // none while restarting
  std::map<int, Player*> m_Present;                // by connection
  std::shared_ptr<SampleServer*> m_Self = std::make_shared<SampleServer*>(this);
  engine::Random m_Random{1};
  std::set<int> m_Seen;     // numbers of the commands that came while the line is bad
  double m_LastHit = -100;  // when it failed a command last
};

}  // namespace server
