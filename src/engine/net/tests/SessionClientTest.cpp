/*
 * Lets a SessionClient talk to ServerSockets in the same process and gathers what its events
 * report as one text. Connect subscribes to the events and starts the connection, Serve decides
 * what the server answers, and Hears calls ProcessEvents until enough notices have come and
 * compares them. Notices gathers over all clients of a test, so it is cleared between connections
 * that are checked one by one.
 */
#include "engine/net/SessionClient.h"

#include "engine/net/NetworkSecurity.h"
#include "engine/net/ServerSocket.h"
#include "engine/net/Transport.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

using Kind = SessionMessage::Kind;

// Made for these tests; it also holds its key.
const std::string Certificate = "src/engine/net/tests/data/localhost.pem";

// The handler of Connected reads "success" without checking that it is there, so an answer to
// Connect has to carry it.
ParameterObject Accepted() {
  return ParameterObject().SetBool("success", true);
}

class SessionClientTest : public EngineTest {
 protected:
  // Most servers here have no certificate, so plain connections to this machine must be allowed;
  // the test about certificates takes this back.
  SessionClientTest() { NetworkSecurity::Settings().PlainSessionsOnLoopback = true; }

  // Accepts and echoes everything, but for what a test answers differently.
  void Serve(ServerSocket& server, std::function<bool(int, const SessionMessage&)> special = nullptr) {
    // True from special means that the message is dealt with, be it by an answer or by silence;
    // false leaves it to the default. Setting Received again replaces the behaviour of a server
    // that is already open. The server is captured by reference, special by value.
    server.Received = {Nobody, [&server, special](int connection, const SessionMessage& message) {
                         if (special && special(connection, message)) return;
                         server.Send(connection, message.Type == Kind::Connect
                                                     ? SessionMessage{Kind::Connect, Accepted()}
                                                     : message);
                       }};
  }

  Pin<SessionClient> Connect(int port, const std::string& host = "127.0.0.1") {
    auto client = Make<SessionClient>();
    client->Connected += {Nobody, [this](const ParameterObject& answer) {
                            const std::string* error = answer.FindText("error");
                            Log(*answer.FindBool("success") ? "connected" : "refused");
                            // A later success does not clear LastError, so it is worth reading
                            // only after a refusal that brought a text.
                            if (error) LastError = *error;
                          }};
    client->ConnectionLost += {Nobody, [this](const ParameterObject&) { Log("lost"); }};
    client->LoggedIn += {Nobody, [this](const ParameterObject&) { Log("logged in"); }};
    client->ExtensionReceived +=
        {Nobody, [this](const ParameterObject& answer) { Log(*answer.FindText("cmd")); }};
    client->PingAnswered += {Nobody, [this](const ParameterObject&) { Log("ping"); }};
    // All handlers are in place before the connection begins, so no early notice is missed.
    client->Connect({.Host = host, .Port = port, .Zone = "Zone1"});
    return client;
  }

  void Log(const std::string& notice) { Notices += Notices.empty() ? notice : ", " + notice; }

  // Expects everything since Notices was last cleared, not just what is new. It waits for the
  // length and not for the text: if "refused" is expected and "connected" comes, 9 characters are
  // enough to end the wait, and the comparison shows the difference instead of a timeout.
  bool Hears(SessionClient* client, const std::string& notices) {
    WaitUntil([&] {
      client->ProcessEvents();
      return Notices.size() >= notices.size();
    });
    EXPECT_EQ(Notices, notices);
    return Notices == notices;
  }

  std::string Notices, LastError;
};

TEST_F(SessionClientTest, PlaysOverASession) {
  ServerSocket server;
  std::vector<SessionMessage> received;
  Serve(server, [&](int, const SessionMessage& message) {
    // Returning false after writing the message down leaves the answer to Serve.
    received.push_back(message);
    return false;
  });
  auto client = Connect(server.Port());
  EXPECT_FALSE(client->IsConnected());
  client->Ping();  // goes nowhere yet
  ASSERT_TRUE(Hears(client.Get(), "connected"));
  EXPECT_TRUE(client->IsConnected());

  // A zero, a byte that is not valid UTF-8 and a line break must arrive unchanged.
  std::string bytes("\0\xff\n", 3);
  client->Login("", "", "Zone1", ParameterObject().SetBytes("request", bytes));
  client->Extension("mail.receiveMail", ParameterObject().SetBool("all", false).SetText("name", "Zoë"));
  client->Ping();
  // Far more than one network packet holds, so both sides have to put the message together from
  // many pieces. It is sent without waiting for the earlier answers, which must still come in
  // order.
  client->Extension("big", ParameterObject().SetBytes("request", std::string(3'000'000, 'x')));
  ASSERT_TRUE(Hears(client.Get(), "connected, logged in, mail.receiveMail, ping, big"));

  // Connect, Login, the mail request, the ping and the big one; the ping sent before the
  // connection stood is not among them.
  ASSERT_EQ(received.size(), 5u);
  EXPECT_EQ(*received[0].Parameters.FindText("zone"), "Zone1");
  EXPECT_EQ(*received[1].Parameters.FindObject("params")->FindBytes("request"), bytes);
  const ParameterObject& mail = *received[2].Parameters.FindObject("params");
  EXPECT_FALSE(*mail.FindBool("all"));
  EXPECT_EQ(*mail.FindText("name"), "Zoë");
  // A value is found only under its own type: the text "name" is no bytes, and the result is null
  // just as for a missing key.
  EXPECT_EQ(mail.FindBytes("name"), nullptr);
  EXPECT_EQ(mail.FindText("missing"), nullptr);
  EXPECT_EQ(received[4].Parameters.FindObject("params")->FindBytes("request")->size(), 3'000'000u);
}

TEST_F(SessionClientTest, EveryRefusalIsANotice) {
  // The temporary server is closed at the end of the statement, so nobody listens on its port
  // until a server is opened there further down.
  int freePort = ServerSocket().Port();
  // The Pin that Connect returns lives until the end of the statement, long enough for Hears to
  // use the bare pointer.
  Hears(Connect(freePort).Get(), "refused");

  Notices.clear();
  Hears(Connect(freePort, "not a host").Get(), "refused");

  ServerSocket server(freePort);
  Notices.clear();
  Serve(server, [&](int connection, const SessionMessage&) {
    server.Send(connection,
                {Kind::Connect, ParameterObject().SetBool("success", false).SetText("error", "full")});
    // This ping comes behind the refusal and must not be reported; otherwise the notices would
    // read "refused, ping".
    server.Send(connection, {Kind::Ping, {}});
    return true;
  });
  auto client = Connect(server.Port());
  Hears(client.Get(), "refused");
  EXPECT_EQ(LastError, "full");
  EXPECT_FALSE(client->IsConnected());

  Notices.clear();
  Serve(server, [&](int connection, const SessionMessage&) {
    // A connection closed before the server accepted it counts as refused, not as lost.
    server.Close(connection);
    return true;
  });
  Hears(Connect(server.Port()).Get(), "refused");

  Notices.clear();
  Serve(server, [&](int connection, const SessionMessage&) {
    // The client reads the first four bytes as a length: "HTTP" is 0x48545450, about 1.2 billion,
    // far above the 16 MB that a message may have.
    server.SendBytes(connection, "HTTP/1.1 400 Bad Request\r\n\r\n");
    return true;
  });
  Hears(Connect(server.Port()).Get(), "refused");
}

TEST_F(SessionClientTest, ServersMustProveWhoTheyAre) {
  ServerSocket server(0, Certificate), plainServer;
  Serve(server);
  Serve(plainServer);
  NetworkSecurity& settings = NetworkSecurity::Settings();
  settings.PlainSessionsOnLoopback = false;

  Hears(Connect(server.Port()).Get(), "refused");  // nobody vouches for its certificate
  EXPECT_THAT(LastError, testing::HasSubstr("certificate verify failed"));

  Notices.clear();
  settings.TrustedCertificates = Certificate;
  // The plain server is on this machine as well, but with the permission taken back that no longer
  // helps.
  Hears(Connect(plainServer.Port()).Get(), "refused");

  Notices.clear();
  // The same server with the same trusted certificate must be refused under another loopback
  // address.
  Hears(Connect(server.Port(), "127.0.0.2").Get(), "refused");

  Notices.clear();
  auto client = Connect(server.Port());
  ASSERT_TRUE(Hears(client.Get(), "connected"));
  client->Ping();
  Hears(client.Get(), "connected, ping");
}

TEST_F(SessionClientTest, WhatCameBeforeALossIsDelivered) {
  ServerSocket server;
  std::string half = SessionMessage{Kind::Extension, ParameterObject().SetText("cmd", "cut")}.ToFrame();
  half.pop_back();
  // Three bad ends of a stream: a frame without its last byte, a message of one byte with kind 9,
  // and a length of 0xffffffff. The good frame sent just before must still be delivered each time,
  // followed by a single "lost".
  for (const std::string& end : {half, std::string("\0\0\0\1\x09", 5), std::string("\xff\xff\xff\xff")}) {
    Notices.clear();
    Serve(server, [&](int connection, const SessionMessage& message) {
      if (message.Type != Kind::Ping) return false;
      server.Send(connection, {Kind::Extension, ParameterObject().SetText("cmd", "push.rechargeAward")});
      server.SendBytes(connection, end);
      server.Close(connection);
      return true;
    });
    auto client = Connect(server.Port());
    ASSERT_TRUE(Hears(client.Get(), "connected"));
    client->Ping();
    Hears(client.Get(), "connected, push.rechargeAward, lost");
    EXPECT_FALSE(client->IsConnected());
  }
}

TEST_F(SessionClientTest, HandlersMayStopDropOrThrow) {
  ServerSocket server;
  Serve(server, [&](int connection, const SessionMessage& message) {
    if (message.Type != Kind::Ping) return false;
    std::string together;
    // All three frames go out in one piece, so that the client can have the later ones at hand
    // while its handler is still busy with the first.
    for (const char* command : {"one", "two", "three"})
      together += SessionMessage{Kind::Extension, ParameterObject().SetText("cmd", command)}.ToFrame();
    server.SendBytes(connection, together);
    return true;
  });
  Pin<SessionClient> client;
  auto receiveThree = [&](std::function<void()> atFirst) {
    Notices.clear();
    client = Connect(server.Port());
    Hears(client.Get(), "connected");
    // Captured by value, because atFirst is a parameter and no longer exists when the event comes.
    client->ExtensionReceived += {Nobody, [=](const ParameterObject& answer) {
                                    if (*answer.FindText("cmd") == "one") atFirst();
                                  }};
    client->Ping();
  };

  // After Disconnect in a handler, "two" and "three" are dropped, and the client's own goodbye is
  // not reported as "lost".
  receiveThree([&] { client->Disconnect(); });
  Hears(client.Get(), "connected, one");
  client->ProcessEvents();
  EXPECT_EQ(Notices, "connected, one");

  // The handler lets go of the client while the client is calling it. Hears does not touch the
  // bare pointer afterwards, since Notices has its full length by then.
  receiveThree([&] { client = nullptr; });
  Hears(client.Get(), "connected, one");

  receiveThree([] { throw InvalidOperation("in the handler"); });
  bool hasThrown = false;
  WaitUntil([&] {
    try {
      client->ProcessEvents();
    } catch (const InvalidOperation&) {
      hasThrown = true;
    }
    return hasThrown;
  });
  // The exception reaches the caller of ProcessEvents. "one" counts as delivered and does not come
  // again, while the other two wait for the next calls.
  EXPECT_EQ(Notices, "connected, one");
  Hears(client.Get(), "connected, one, two, three");
}

// After how many seconds the connection is lost, with a ping every 10 seconds; 100 if it holds until then.
TEST_F(SessionClientTest, AServerThatFallsSilentIsLost) {
  // A frame of more than a million bytes, so that no case ever gets to its end.
  std::string large =
      SessionMessage{Kind::Extension, ParameterObject().SetText("cmd", std::string(1 << 20, 'x'))}.ToFrame();
  enum class Server { Answers, SaysNothing, PromisesMore, SendsSlowly };
  struct Case {
    Server Behaviour;
    int LostAfter;
  };
  for (auto [behaviour, lostAfter] : {Case{Server::Answers, 100}, Case{Server::SaysNothing, 40},
                                      Case{Server::PromisesMore, 40}, Case{Server::SendsSlowly, 100}}) {
    SCOPED_TRACE(static_cast<int>(behaviour));
    Notices.clear();
    ServerSocket server;
    int peer = 0;
    Serve(server, [&, behaviour = behaviour](int connection, const SessionMessage& message) {
      peer = connection;
      return message.Type == Kind::Ping &&
             (behaviour == Server::SaysNothing || behaviour == Server::SendsSlowly);
    });
    auto client = Connect(server.Port());
    ASSERT_TRUE(Hears(client.Get(), "connected"));
    // The pings are still echoed here, but they arrive inside the promised message and count as
    // its content, so no message is ever complete.
    if (behaviour == Server::PromisesMore) server.SendBytes(peer, large.substr(0, 100));

    int seconds = 0;
    for (; seconds < 100 && client->IsConnected(); ++seconds) {
      // Pings go out at 9, 19, 29 seconds and so on.
      if (seconds % 10 == 9) client->Ping();
      if (behaviour == Server::SendsSlowly && seconds % 20 == 0)
        server.SendBytes(peer, large.substr(seconds * 1000, 20'000));
      Frame(1);
      client->ProcessEvents();
    }
    EXPECT_NEAR(seconds, lostAfter, 2);
    EXPECT_EQ(Notices.ends_with("lost"), lostAfter < 100);
  }
}

TEST_F(SessionClientTest, ASleepingMachineLosesNoAnswer) {
  ServerSocket server;
  Serve(server);
  auto client = Connect(server.Port());
  ASSERT_TRUE(Hears(client.Get(), "connected"));
  client->Ping();
  client->ProcessEvents();
  // An hour passes between two calls of ProcessEvents. It must not count as silence of the server,
  // or the answer that is already on its way would be lost.
  Clock::AdvanceForTest(3600);
  client->ProcessEvents();
  EXPECT_TRUE(Hears(client.Get(), "connected, ping"));
}

TEST_F(SessionClientTest, SilentServersAndDroppedClientsSayNothing) {
  ServerSocket silent, other;
  bool isAsked = false, isLeft = false;
  silent.Received = {Nobody, [&](int, const SessionMessage&) { isAsked = true; }};
  silent.Closed = {Nobody, [&](int) { isLeft = true; }};
  // Each client is dropped as soon as it has begun to connect. The number varies port and host: 3
  // goes to the other server by way of "localhost", 4 to port 1 at 127.0.0.1. None of them may
  // report anything afterwards.
  for (int i = 0; i < 50; ++i) Connect(i % 2 ? other.Port() : 1, i % 3 ? "127.0.0.1" : "localhost");

  auto client = Connect(silent.Port());
  // The server has the request to connect but never answers it, so the client is dropped between
  // asking and being accepted. The server must then see the connection close.
  ASSERT_TRUE(WaitUntil([&] { return isAsked; }));
  client->ProcessEvents();
  client = nullptr;
  EXPECT_TRUE(WaitUntil([&] { return isLeft; }));
  EXPECT_EQ(Notices, "");
}

}  // namespace

}  // namespace engine
