/*
 * Carries a session with a game server across two threads. On the network thread a Link cuts the
 * bytes into messages and queues a notice for each; ProcessEvents takes these out on the caller's
 * thread and raises them. The Link's state goes from Dialing to Connected and then Over, or
 * straight to Over, and never back. What is sent before the server's answer has been read is
 * dropped. A ping starts a watch for silence, which moves on with the calls of ProcessEvents.
 */
#include "engine/net/SessionClient.h"

#include <deque>

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Exceptions.h"
#include "engine/net/SessionMessage.h"
#include "engine/net/Transport.h"

namespace engine {

namespace {

// So many bytes show that a large message is still on its way.
constexpr size_t BytesThatCount = 16384;

// The longest pause between two looks at the clock that counts, in seconds. In a longer one the machine
// slept, and what came meanwhile has not been read yet.
constexpr double LongestLook = 1;

}  // namespace

// What the client and the network thread share. It may outlive the client.
class SessionClient::Link final : public TransportUser {
 public:
  struct Arrived {
    SessionClient::Notice SessionClient::*Target;
    ParameterObject Parameters;
  };

  explicit Link(const Address& address) : m_Zone(address.Zone), m_IsTraced(address.Debug) {}

  bool IsConnected() const { return m_State == State::Connected; }
  // Whether the server has sent anything of use since the last question.
  bool HasHeard() { return m_HasHeard.exchange(false); }

  // ProcessEvents asks once per call, so notices that come in while it delivers wait for the next
  // call.
  size_t Count() {
    std::lock_guard lock(m_Lock);
    return m_Arrived.size();
  }
  // The queue must not be empty. The lock is held just for the move out, so no handler runs under
  // it.
  Arrived Take() {
    std::lock_guard lock(m_Lock);
    Arrived first = std::move(m_Arrived.front());
    m_Arrived.pop_front();
    return first;
  }

  void Send(Transport& transport, const SessionMessage& message) const {
    Trace("sent", message);
    transport.Send(message.ToFrame());
  }

  void OnOpen(Transport& transport) override {
    ParameterObject parameters;
    parameters.SetText("protocol", SessionMessage::Protocol).SetText("zone", m_Zone);
    Send(transport, {SessionMessage::Kind::Connect, parameters});
  }

  // An exception from the reader or from Receive goes up to the transport, which closes and passes
  // its text to OnClosed. While dialing, a malformed answer thus turns into a refusal.
  void OnBytes(Transport& transport, std::string_view bytes) override {
    m_Reader.Add(bytes);
    // A few bytes may belong to a message that is never finished, and takes up all that comes behind it.
    m_UncountedBytes += bytes.size();
    // The state is asked before each message, since a refusal ends the session and what lies
    // behind it in the same bytes must not be delivered.
    for (SessionMessage message; m_State != State::Over && m_Reader.Next(message);) {
      Trace("received", message);
      Receive(message);
      // A whole message counts at once, however short: this lifts the sum to the limit below.
      m_UncountedBytes = BytesThatCount;
    }
    // Of an unfinished message, 10000 bytes show nothing yet; 7000 more make 17000, which counts
    // as heard, and the sum starts again at 0.
    if (m_UncountedBytes >= BytesThatCount) {
      m_UncountedBytes = 0;
      m_HasHeard = true;
    }
    if (m_State == State::Over) transport.Abort();
  }

  // The exchange yields the state before, so that the end is told once: as a failed Connected
  // while dialing, as ConnectionLost after that, and not at all after a refusal.
  void OnClosed(const std::string& reason) override {
    State before = m_State.exchange(State::Over);
    if (before == State::Dialing) Refuse(reason);
    if (before == State::Connected) Add(&SessionClient::ConnectionLost, {});
  }

 private:
  enum class State { Dialing, Connected, Over };

  void Receive(SessionMessage& message) {
    if (m_State == State::Dialing) return ReceiveAnswer(message);
    switch (message.Type) {
      case SessionMessage::Kind::Connect:
        throw InputOutputError("the server answers twice");
      case SessionMessage::Kind::Login:
        return Add(&SessionClient::LoggedIn, std::move(message.Parameters));
      case SessionMessage::Kind::Extension:
        return Add(&SessionClient::ExtensionReceived, std::move(message.Parameters));
      case SessionMessage::Kind::Ping:
        return Add(&SessionClient::PingAnswered, {});
    }
  }

  void ReceiveAnswer(const SessionMessage& message) {
    if (message.Type != SessionMessage::Kind::Connect) throw InputOutputError("no answer to the connection");
    const bool* success = message.Parameters.FindBool("success");
    if (success && *success) {
      // Set before the notice is queued, so that a handler of Connected can log in right away:
      // Send drops messages until this state is reached.
      m_State = State::Connected;
      return Add(&SessionClient::Connected, ParameterObject().SetBool("success", true));
    }
    m_State = State::Over;
    const std::string* error = message.Parameters.FindText("error");
    Refuse(error ? *error : "refused");
  }

  void Refuse(const std::string& error) {
    Add(&SessionClient::Connected, ParameterObject().SetBool("success", false).SetText("error", error));
  }

  void Add(SessionClient::Notice SessionClient::*target, ParameterObject parameters) {
    std::lock_guard lock(m_Lock);
    m_Arrived.push_back({target, std::move(parameters)});
  }

  // Without the content: a login holds the player's token.
  void Trace(const char* what, const SessionMessage& message) const {
    // Indexed by the value of Kind, which starts at 1; hence the empty first name.
    static const char* const names[] = {"", "Connect", "Login", "Extension", "Ping"};
    if (m_IsTraced)
      Console::Log(std::string("Session ") + what + ' ' + names[static_cast<int>(message.Type)]);
  }

  const std::string m_Zone;
  const bool m_IsTraced;
  // Written on the network thread and read by IsConnected on the client's.
  std::atomic<State> m_State = State::Dialing;
  SessionMessageReader m_Reader;
  size_t m_UncountedBytes = 0;
  std::atomic<bool> m_HasHeard = false;
  std::mutex m_Lock;
  std::deque<Arrived> m_Arrived;
};

SessionClient::SessionClient() = default;

SessionClient::~SessionClient() {
  Disconnect();
}

void SessionClient::Connect(const Address& address) {
  Disconnect();
  m_Link = std::make_shared<Link>(address);
  m_Transport = Dial(address.Host, address.Port, m_Link);
}

// The transport may hold the Link a little longer, until the abort has run. What it still queues
// is not delivered, as m_Link no longer leads to it.
void SessionClient::Disconnect() {
  if (!m_Link) return;
  m_Transport->Abort();
  m_Transport = nullptr;
  m_Link = nullptr;
}

bool SessionClient::IsConnected() const {
  return m_Link && m_Link->IsConnected();
}

void SessionClient::Login(const std::string& user, const std::string& password, const std::string& zone,
                          const ParameterObject& parameters) {
  Send({SessionMessage::Kind::Login, ParameterObject()
                                         .SetText("user", user)
                                         .SetText("password", password)
                                         .SetText("zone", zone)
                                         .SetObject("params", parameters)});
}

void SessionClient::Extension(const std::string& command, const ParameterObject& parameters) {
  Send({SessionMessage::Kind::Extension,
        ParameterObject().SetText("cmd", command).SetObject("params", parameters)});
}

// A second ping while the first is unanswered does not restart the count of silence.
void SessionClient::Ping() {
  Send({SessionMessage::Kind::Ping, {}});
  m_IsAsked = true;
}

void SessionClient::Send(const SessionMessage& message) {
  if (IsConnected()) m_Link->Send(*m_Transport, message);
}

void SessionClient::ProcessEvents() {
  Pin<SessionClient> self = this;
  std::shared_ptr<Link> link = m_Link;
  for (size_t left = link ? link->Count() : 0; left > 0; --left) {
    // The last handler may have disconnected, or dropped everything that held this client but us.
    if (m_Link != link || self->IsPinnedOnce()) return;
    // Taken out before the call: when the handler throws, this notice is gone and those behind it
    // stay queued.
    Link::Arrived arrived = link->Take();
    (this->*arrived.Target)(arrived.Parameters);
  }
  if (m_Link != link || !IsConnected() || !IsSilent()) return;
  // Before the notice, so that its handler finds the client without a connection.
  Disconnect();
  ConnectionLost({});
}

// Adds up the time between looks while a ping is open. With m_Silence at 5, a look 0.02 seconds
// after the last makes it 5.02, but one after 600 seconds of sleep makes it 6. Anything heard sets
// it back to 0, and without an open ping it stays there, so an idle connection is not taken for
// lost.
bool SessionClient::IsSilent() {
  double now = Clock::RealTime();
  double passed = std::min(now - std::exchange(m_LastLook, now), LongestLook);
  if (m_Link->HasHeard()) m_IsAsked = false;
  m_Silence = m_IsAsked ? m_Silence + passed : 0;
  return m_Silence > LongestSilence;
}

}  // namespace engine
