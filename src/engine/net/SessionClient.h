#pragma once

#include "engine/core/Event.h"
#include "engine/net/ParameterObject.h"

namespace engine {

struct SessionMessage;
class Transport;

// One connection to a game server. Make a new client for each:
//   auto client = Make<SessionClient>();
//   client->LoggedIn += Bind<&Session::OnLogin>(this);
//   client->Connect({.Host = "game.example.org", .Port = 9933, .Zone = "Zone1"});
// Network threads only fill a queue: the notices below are raised by ProcessEvents, on its caller's thread.
class SessionClient final : public Counted {
 public:
  struct Address {
    std::string Host;
    int Port = 0;
    std::string Zone;
    bool Debug = false;  // writes the kind of each message to the console
  };

  SessionClient();

  // Never waits, not even for the name look-up. The notice Connected tells how it went; a server that stays
  // silent gives none.
  void Connect(const Address& address);
  // Legal at any time. Nothing more is delivered, also of what has arrived already.
  void Disconnect();
  bool IsConnected() const;

  // Without a connection these do nothing.
  void Login(const std::string& user, const std::string& password, const std::string& zone,
             const ParameterObject& parameters);
  void Extension(const std::string& command, const ParameterObject& parameters);
  void Ping();
  // When nothing comes for so many seconds after a ping, the connection is lost.
  static constexpr double LongestSilence = 30;
  double Silence() const { return m_Silence; }  // so far

  // Delivers all queued notices in order. A handler may disconnect or drop the client; when one throws, the
  // notices after it wait for the next call.
  void ProcessEvents();

  using Notice = Event<const ParameterObject&>;
  Notice Connected;          // "success", and "error" when it is false
  Notice ConnectionLost;     // nothing; not raised by Disconnect
  Notice LoggedIn;           // "success", absent when it is true
  Notice ExtensionReceived;  // "cmd" and "params"
  Notice PingAnswered;       // nothing

 private:
  class Link;

  ~SessionClient() override;

  void Send(const SessionMessage& message);
  bool IsSilent();

  // None before Connect and after Disconnect.
  std::shared_ptr<Link> m_Link;
  std::shared_ptr<Transport> m_Transport;

  bool m_IsAsked = false;  // by a ping, and has sent nothing since
  double m_Silence = 0;    // since then, in seconds
  double m_LastLook = 0;
};

}  // namespace engine
