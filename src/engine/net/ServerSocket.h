#pragma once

#include <map>

#include "engine/core/Callback.h"
#include "engine/net/SessionMessage.h"

namespace engine {

class Transport;
class TransportListener;

// The server's side of session connections, for programs on this machine: the sample server and tests. Its
// callbacks come through the MainThreadQueue.
//   ServerSocket server;
//   server.Received = Bind<&GameServer::OnMessage>(this);
class ServerSocket {
 public:
  // Port 0 takes a free one. With a PEM file that holds a certificate and its key, connections use TLS.
  explicit ServerSocket(int port = 0, const std::string& certificate = "");
  // Closes all connections; no callback comes after it.
  ~ServerSocket();

  int Port() const;

  // Connections are numbered from 1 on. The first message of each is a Connect, to be answered with one.
  Callback<void(int connection, const SessionMessage& message)> Received;
  Callback<void(int connection)> Closed;

  void Send(int connection, const SessionMessage& message);
  // Any bytes, such as half a message.
  void SendBytes(int connection, std::string bytes);
  // After what was sent has gone out.
  void Close(int connection);

 private:
  class Peer;

  std::shared_ptr<ServerSocket*> m_Self;  // for what is still in the queue when this ends
  std::map<int, std::shared_ptr<Transport>> m_Connections;
  std::unique_ptr<TransportListener> m_Listener;
};

}  // namespace engine
