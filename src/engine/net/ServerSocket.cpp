/*
 * Accepts connections and exchanges session messages over them, each connection known by a number.
 * A Peer receives the transport's events, splits the bytes into messages and forwards everything
 * through the MainThreadQueue, so the socket's callbacks and its table of connections are used
 * there. Opening, messages and closing take the same queue. Queued work holds the server weakly
 * and does not touch it once it is destroyed.
 */
#include "engine/net/ServerSocket.h"

#include "engine/device/MainThreadQueue.h"
#include "engine/net/Transport.h"

namespace engine {

class ServerSocket::Peer final : public TransportUser {
 public:
  Peer(std::weak_ptr<ServerSocket*> server, int connection, std::weak_ptr<Transport> transport)
      : m_Server(std::move(server)), m_Connection(connection), m_Transport(std::move(transport)) {}

  void OnOpen(Transport&) override {
    MainThreadQueue::Add(
        {Nobody, [server = m_Server, connection = m_Connection, transport = m_Transport.lock()] {
           // The server may have gone while this waited in the queue. Nobody else would then close
           // the connection, so it is aborted here.
           if (auto present = server.lock())
             (*present)->m_Connections[connection] = transport;
           else
             transport->Abort();
         }});
  }
  void OnBytes(Transport&, std::string_view bytes) override {
    m_Reader.Add(bytes);
    // One delivery may complete several messages or none; the reader keeps an unfinished rest for
    // the next call.
    for (SessionMessage message; m_Reader.Next(message);)
      Tell([connection = m_Connection, message](ServerSocket& server) {
        // Messages still queued when Close removed the connection are dropped.
        if (server.m_Connections.contains(connection) && server.Received)
          server.Received(connection, message);
      });
  }
  void OnClosed(const std::string&) override {
    Tell([connection = m_Connection](ServerSocket& server) {
      // Erasing tells whether the connection was still listed, so Closed is not raised after the
      // server's own Close. Inside the handler the number is already unknown, and Send does
      // nothing.
      if (server.m_Connections.erase(connection) && server.Closed) server.Closed(connection);
    });
  }

 private:
  template <class Work>
  void Tell(Work work) {
    MainThreadQueue::Add({Nobody, [server = m_Server, work] {
                            if (auto present = server.lock()) work(**present);
                          }});
  }

  std::weak_ptr<ServerSocket*> m_Server;
  int m_Connection;
  std::weak_ptr<Transport> m_Transport;
  SessionMessageReader m_Reader;
};

// m_Self holds the server's address and goes with it, which makes the peers' weak pointers expire.
ServerSocket::ServerSocket(int port, const std::string& certificate)
    : m_Self(std::make_shared<ServerSocket*>(this)) {
  // Numbers count up from 1 and are not reused, so late work for an old connection can't hit a new
  // one.
  auto makePeer = [server = std::weak_ptr(m_Self),
                   count = 0](const std::shared_ptr<Transport>& transport) mutable {
    return std::make_shared<Peer>(server, ++count, transport);
  };
  m_Listener = std::make_unique<TransportListener>(port, certificate, makePeer);
}

ServerSocket::~ServerSocket() {
  for (auto& [connection, transport] : m_Connections) transport->Abort();
}

int ServerSocket::Port() const {
  return m_Listener->Port();
}

void ServerSocket::Send(int connection, const SessionMessage& message) {
  SendBytes(connection, message.ToFrame());
}

void ServerSocket::SendBytes(int connection, std::string bytes) {
  // An unknown or closed number is ignored, as a connection may end before the caller hears of it.
  auto found = m_Connections.find(connection);
  if (found != m_Connections.end()) found->second->Send(std::move(bytes));
}

void ServerSocket::Close(int connection) {
  auto found = m_Connections.find(connection);
  if (found == m_Connections.end()) return;
  // Finish ends the connection in order, unlike the Abort in the destructor.
  found->second->Finish();
  m_Connections.erase(found);
}

}  // namespace engine
