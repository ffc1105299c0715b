#pragma once

#include <functional>
#include <memory>
#include <string>

namespace engine {

// A stream of bytes between two programs. The calls below are safe from any thread and never wait.
class Transport {
 public:
  virtual ~Transport() = default;
  virtual void Send(std::string bytes) = 0;
  // Closes once all that was sent has gone out.
  virtual void Finish() = 0;
  // Closes at once. The user hears nothing more, except what is being told this very moment.
  virtual void Abort() = 0;
};

// Who uses a transport hears of it on the network thread, and is kept until the transport has closed. An
// exception in OnBytes closes it.
class TransportUser {
 public:
  virtual ~TransportUser() = default;
  virtual void OnOpen(Transport&) {}
  virtual void OnBytes(Transport&, std::string_view bytes) = 0;
  // The other side has closed, something failed, or the connection never came about.
  virtual void OnClosed(const std::string& reason) = 0;
};

// Connects over TLS with a check of the certificate, or as NetworkSecurity says.
std::shared_ptr<Transport> Dial(const std::string& host, int port, std::shared_ptr<TransportUser> user);

// Takes connections from programs on this machine.
class TransportListener {
 public:
  // Answers who uses a new connection; asked on the network thread.
  using MakeUser = std::function<std::shared_ptr<TransportUser>(std::shared_ptr<Transport>)>;

  // Port 0 takes a free one. With a PEM file that holds a certificate and its key, connections use TLS.
  TransportListener(int port, const std::string& certificate, MakeUser makeUser);
  ~TransportListener();
  int Port() const { return m_Port; }

 private:
  struct Acceptor;
  std::shared_ptr<Acceptor> m_Acceptor;
  int m_Port = 0;
};

// In each frame of a test: does all that can be done by now. A test whose both sides are in this program
// needs no waiting: a message arrives within a few frames.
void LetNetworkWorkForTest();

}  // namespace engine
