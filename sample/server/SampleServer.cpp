/*
 * Plays the game's server for its session connections: it lets players in, does their commands and
 * sends answers and pushes. Each message goes from the socket through OnMessage and Handle to
 * OnLogin or OnCommand. A login enters the connection into m_Present, without which no command is
 * accepted, and Leave takes it out. Do turns a request into a response, which the player remembers
 * by its number, so that a repeated command can be answered without being done again. On the way,
 * Misbehave spoils a random share of the answers, and Line hits commands by name.
 */
#include "server/SampleServer.h"

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/device/MainThreadQueue.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "login.pb.h"
#include "net/Command.h"
#include "reward.pb.h"
#include "server/Answer.h"
#include "server/Visit.h"

namespace server {

using engine::Console;
using engine::ParameterObject;
using engine::SessionMessage;
using Kind = engine::SessionMessage::Kind;

namespace {

constexpr int UNKNOWN_COMMAND = 1;

SessionMessage Verdict(Kind kind, bool success) {
  return {kind, ParameterObject().SetBool("success", success)};
}

SessionMessage Extension(const std::string& name, std::string bytes) {
  return {Kind::Extension,
          ParameterObject()
              .SetText("cmd", name)
              .SetObject("params", ParameterObject().SetBytes("response", std::move(bytes)))};
}

const game::CommandType* FindCommand(const std::string& name) {
  for (const game::CommandType* type : game::CommandType::All())
    if (type->Name == name) return type;
  return nullptr;
}

// The message that a client put into "params"; false for anything else.
bool Unpack(const ParameterObject& parameters, google::protobuf::Message& message) {
  const ParameterObject* inner = parameters.FindObject("params");
  const std::string* bytes = inner ? inner->FindBytes("request") : nullptr;
  return bytes && message.ParseFromString(*bytes);
}

// Tells the game the present amounts, when a stored answer is sent once more: that one has the amounts of its
// own time.
void PushAmounts(Player& player) {
  ::PushCostList push;
  auto addAll = [&](::ERewardType type, const auto& things) {
    for (const auto& thing : things) {
      ::Cost& cost = *push.mutable_costlist()->add_cost();
      cost.set_type(type);
      cost.set_id(thing.configid());
      cost.set_count(thing.count());
    }
  };
  addAll(ResourceType, player.Kept<::Init>().resource());
  addAll(ItemType, player.Kept<::Init>().item());
  player.Push("push.costList", push);
}

// Calls the work after so many seconds, if its owner is still there.
void Later(double seconds, const std::weak_ptr<void>& owner, const std::function<void()>& work) {
  // The owner is looked at when the time comes, not now. Work that holds a bare pointer to the
  // server needs an owner that doesn't outlive it, such as m_Self or the socket.
  engine::MainThreadQueue::AddLater(seconds, {engine::Nobody, [owner, work] {
                                                if (!owner.expired()) work();
                                              }});
}

}  // namespace

SampleServer::SampleServer(const ServerSettings& settings)
    : m_Port(settings.Port),
      m_Publisher(settings.HttpPort, [this](const auto& question) { return OnQuestion(question); }),
      m_Players(settings.SaveFile) {
  Listen();
}

void SampleServer::Listen() {
  m_Socket = std::make_shared<engine::ServerSocket>(m_Port);
  // Port 0 becomes the port that was really taken, so Listen asks for the same one again after a
  // restart.
  m_Port = m_Socket->Port();
  m_Socket->Received = engine::Bind<&SampleServer::OnMessage>(this);
  m_Socket->Closed = engine::Bind<&SampleServer::Leave>(this);
}

void SampleServer::Leave(int connection) {
  // Taking the entry out first makes a second call for the same connection harmless, such as a
  // report of the closing after HangUp has already left.
  auto present = m_Present.extract(connection);
  if (!present) return;
  present.mapped()->IsConnected = false;
  present.mapped()->CountTime();
  m_Players.Save();
}

void SampleServer::HangUp(int connection) {
  Leave(connection);
  m_Socket->Close(connection);
}

void SampleServer::Disconnect() {
  // HangUp removes entries from m_Present, so the loop walks over a copy.
  for (const auto& [connection, present] : std::map(m_Present)) HangUp(connection);
}

void SampleServer::Restart(double secondsAway) {
  // While the server is away there is no socket, so a second call doesn't queue a second Listen.
  if (!m_Socket) return;
  Disconnect();
  m_Socket = nullptr;
  // The socket has just gone and as owner would cancel this; m_Self lasts as long as the server.
  Later(secondsAway, m_Self, [this] { Listen(); });
}

// --- The session ---

void SampleServer::OnMessage(int connection, const SessionMessage& message) {
  if (WorkBegins) WorkBegins();
  Handle(connection, message);
  if (WorkEnds) WorkEnds();
}

void SampleServer::Handle(int connection, const SessionMessage& message) {
  switch (message.Type) {
    case Kind::Connect:
      return m_Socket->Send(connection, Verdict(Kind::Connect, true));
    case Kind::Login:
      return OnLogin(connection, message.Parameters);
    case Kind::Extension:
      return OnCommand(connection, message.Parameters);
    case Kind::Ping:
      ++Pings;
      if (auto present = m_Present.find(connection); present != m_Present.end()) PassTime(*present->second);
      if (!Happens(&Faults::Drop, "ping")) m_Socket->Send(connection, message);
      return;
  }
}

void SampleServer::PassTime(Player& player) {
  player.CountTime();
  Visit::TakeAll(player);
  // Without a push nothing is saved here; what the visits changed quietly waits for the next save.
  if (!player.HasPushes()) return;
  m_Players.Save();
  SendPushes();
}

bool SampleServer::Happens(double Faults::*fault, const std::string& name) {
  // A draw is made even for a share of 0, but not for a name that Only leaves out. With a share of
  // 0.25, a draw of 0.2 is a fault and 0.3 is not.
  return Misbehave.Concern(name) && m_Random.NextDouble() < Misbehave.*fault;
}

void SampleServer::Delayed(const std::string& name, const std::function<void()>& work) {
  // With the socket as owner, waiting work is dropped by a restart, so old connection numbers
  // don't reach the new socket. Without a delay the work is done before this returns.
  Misbehave.Delay > 0 && Misbehave.Concern(name) ? Later(Misbehave.Delay, m_Socket, work) : work();
}

// Until a player chooses a name he has that of all newcomers, in the language that he plays in.
static void NameNewcomer(::Init& state, int language) {
  constexpr std::string_view names[] = {"Newcomer", "Neuling", "Caminante"};  // by the languages' numbers
  const int last = std::ssize(names);
  // Only a name from this list is replaced, so a chosen one stays, while the default follows a
  // change of language: 3 gives "Caminante", and 0 is clamped to "Newcomer".
  if (std::ranges::count(names, state.name()) > 0)
    state.set_name(std::string(names[std::clamp(language, 1, last) - 1]));
}

void SampleServer::OnLogin(int connection, const ParameterObject& parameters) {
  ::Login login;
  Player* player = Unpack(parameters, login) ? m_Players.Find(login.aid()) : nullptr;
  // Somebody has signed in as this player since then, and plays in his place.
  if (player && player->HasOtherToken(login.token()))
    return m_Socket->Send(connection, Extension("push.notice", ""));
  if (!player || !player->HasToken(login.token()) || Happens(&Faults::Refuse, "login"))
    return m_Socket->Send(connection, Verdict(Kind::Login, false));
  player->Store = login.pf();
  player->Language = login.language();
  NameNewcomer(player->Kept<::Init>(), login.language());
  // Until Admit has run, the connection isn't in m_Present, and a command that comes during the
  // delay closes it.
  Delayed("login", [this, connection, player] { Admit(connection, *player); });
}

void SampleServer::Admit(int connection, Player& player) {
  // He plays in one place at a time.
  for (const auto& [other, present] : std::map(m_Present)) {
    if (present == &player) HangUp(other);
  }
  m_Present[connection] = &player;
  player.IsConnected = true;
  ++Logins;
  player.CatchUp();
  // At a login both kinds of steps are taken. They come before the state is serialized below, so
  // that push.init already has what they changed.
  Visit::TakeAll(player, Visit::When::AtLogin);
  auto& state = player.Kept<::Init>();
  state.set_servertime(game::TimeUtils::GetTimeMS());
  player.BeginToCountTime();
  m_Socket->Send(connection, Verdict(Kind::Login, true));
  m_Socket->Send(connection, Extension("push.init", state.SerializeAsString()));
  SendPushes();
}

// As late as answers are: the amounts in a push are later ones than those in the answer before it.
void SampleServer::SendPushes() {
  // Each push is carried by value, as its sending may wait. If the connection has left by then,
  // the push goes back to the player instead of being lost.
  for (const auto& [connection, player] : m_Present)
    for (const Player::WaitingPush& push : player->TakePushes())
      Delayed(push.Name, [this, connection, player, push] {
        if (m_Present.contains(connection))
          m_Socket->Send(connection, Extension(push.Name, push.Bytes));
        else
          player->PushAgain(push);
      });
}

void SampleServer::OnCommand(int connection, const ParameterObject& parameters) {
  auto present = m_Present.find(connection);
  const std::string* name = parameters.FindText("cmd");
  ::Request request;
  if (present == m_Present.end() || !name || !Unpack(parameters, request)) return m_Socket->Close(connection);

  const BadLine fault = Hit(*name, request.seqid());
  // Nothing has been done or remembered yet, so the command is still to be done when the game
  // sends it again; its number is in m_Seen then, which spares it.
  if (fault == BadLine::Lost) return HangUp(connection);
  Player& player = *present->second;
  player.CatchUp();
  player.CountTime();
  const ::Response* known = player.FindAnswer(request.seqid());
  ::Response answer = known ? *known : Do(player, *name, request);
  if (known) {
    ++Repeats;
    PushAmounts(player);
  } else {
    player.RememberAnswer(answer);
    m_Players.Save();
  }
  if (answer.status()) Done.insert(*name);
  if (fault == BadLine::Unanswered) return HangUp(connection);
  Delayed(*name, [this, connection, name = *name, answer] { SendAnswer(connection, name, answer); });
  SendPushes();
  // The second pass can't double again: its number is in m_Seen by now, so Hit returns None. With
  // the answer remembered, it counts as a repeat.
  if (fault == BadLine::Doubled) OnCommand(connection, parameters);
}

BadLine SampleServer::Hit(const std::string& name, int seqId) {
  // The number is noted before the other tests, so a command spared now is also spared when the
  // same number comes again. After a hit at 10.0, a new command at 11.5 gets through and one at
  // 12.0 can be hit.
  constexpr double recovery = 2;
  const double now = engine::Clock::RealTime();
  // Each command is hit once, even if it is refused each time: the game may send it after each login, and
  // would never get through.
  if (Line == BadLine::None || !m_Seen.insert(seqId).second || Done.contains(name) || Hits.contains(name) ||
      now < m_LastHit + recovery)
    return BadLine::None;
  m_LastHit = now;
  Hits.insert(name);
  return Line;
}

::Response SampleServer::Do(Player& player, const std::string& name, const ::Request& request) {
  ::Response answer;
  answer.set_seqid(request.seqid());
  // Leaves the status unset, which is how OnCommand tells a refusal from a command that was done.
  auto refuse = [&](int code) {
    ::Error error;
    error.set_code(code);
    answer.mutable_detail()->PackFrom(error);
  };
  try {
    if (Happens(&Faults::Refuse, name)) throw Refusal(Misbehave.Code);
    const game::CommandType* type = FindCommand(name);
    if (!type) throw Refusal(UNKNOWN_COMMAND);
    // A command may lack a request or a reply type; its steps then get a null pointer in that
    // place.
    std::unique_ptr<google::protobuf::Message> question(type->RequestType ? type->RequestType->New()
                                                                          : nullptr);
    std::unique_ptr<google::protobuf::Message> reply(type->ReplyType ? type->ReplyType->New() : nullptr);
    if (question) game::Read(*question, request.param());
    if (const AnswerBase* steps = AnswerBase::Find(name))
      m_Players.Attempt([&] { steps->Give(player, question.get(), reply.get()); });
    else
      Console::Warning("The sample server does nothing for " + name + ": it has no Answer of its own");
    if (reply) answer.mutable_detail()->PackFrom(*reply);
    answer.set_status(true);
    ++Commands;
  } catch (const Refusal& refusal) {
    refuse(refusal.Code);
  } catch (...) {
    // Other exceptions are reported and refused with the default code 5002, even if Misbehave.Code
    // has been changed.
    Console::Exception(std::current_exception());
    refuse(Faults().Code);
  }
  return answer;
}

void SampleServer::SendAnswer(int connection, const std::string& name, const ::Response& answer) {
  SessionMessage message = Extension(name, answer.SerializeAsString());
  if (Happens(&Faults::Drop, name)) return;
  if (Happens(&Faults::Cut, name)) {
    std::string frame = message.ToFrame();
    // Half a frame, then the end of the connection: of 101 bytes, 50 are sent.
    m_Socket->SendBytes(connection, frame.substr(0, frame.size() / 2));
    return HangUp(connection);
  }
  m_Socket->Send(connection, message);
  if (Happens(&Faults::Repeat, name)) m_Socket->Send(connection, message);
}

}  // namespace server
