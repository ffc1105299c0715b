/*
 * Runs TCP connections, plain or with TLS, on one network thread. A dialed and an accepted socket
 * both arrive at Connection::Open; from there one read follows another, and writes go out one by
 * one from a queue. Calls from other threads are posted to the network thread, so a connection's
 * fields need no lock, and pending operations hold a shared pointer that keeps it alive. Failures
 * go through Fail, which closes the socket and tells the user once. In a test, the calling thread
 * takes over the network thread's work.
 */
#include "engine/net/Transport.h"

#include <asio/connect.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/ssl.hpp>
#include <asio/write.hpp>
#include <deque>
#include <future>
#include <thread>

#include "engine/core/Console.h"
#include "engine/core/Exceptions.h"
#include "engine/device/HostLookup.h"
#include "engine/device/WorkerPool.h"
#include "engine/net/NetworkSecurity.h"

namespace engine {

namespace {

using asio::ip::tcp;
using Address = asio::ip::address;
using Error = std::error_code;

// All sockets live on one thread, which runs until the very end of the program. In a test it ends with the
// first frame, and each frame does its work: a busy machine would take milliseconds to go there and back.
class NetworkThread {
 public:
  // Never deleted, so that the thread and its context outlast the destruction of other statics.
  static NetworkThread& Get() {
    static auto* network = new NetworkThread;
    return *network;
  }
  static bool IsStarted() { return m_IsStarted; }

  void WorkInFrameOfTest() {
    // The flag is set before the stop, or the thread's loop would go on. After the join, this
    // thread alone runs the handlers.
    if (!m_IsTest.exchange(true)) {
      Context.stop();
      m_Thread.join();
      // A stopped context would return from poll without doing anything.
      Context.restart();
    }
    size_t done = 0;
    // Handlers may make others ready, so it goes on until a round finds nothing to do.
    do {
      done = 0;
      Guarded([&] { done = Context.poll(); });
    } while (done > 0);
  }
  // Does the work there, and returns then.
  void Finish(const std::function<void()>& work) {
    // The work may refer to the caller's locals, as this waits for it to end. Outside a test it
    // must not be called on the network thread, which would wait for itself.
    std::promise<void> done;
    asio::post(Context, [&] {
      work();
      done.set_value();
    });
    // In a test no other thread runs the context: without this the wait below would not end.
    if (m_IsTest) WorkInFrameOfTest();
    done.get_future().wait();
  }

  asio::io_context Context{1};

 private:
  NetworkThread() {
    NetworkSecurity::PrepareLibrary();
    // Started in the body, when all the members that the thread uses have been built.
    m_Thread = std::thread([this] {
      while (!m_IsTest) Guarded([this] { Context.run(); });
    });
    m_IsStarted = true;
  }

  // Without it, run would return whenever nothing is pending, and the thread's loop would spin.
  asio::executor_work_guard<asio::io_context::executor_type> m_KeepRunning{Context.get_executor()};
  std::thread m_Thread;
  std::atomic<bool> m_IsTest = false;
  static inline std::atomic<bool> m_IsStarted = false;
};

asio::io_context& Network() {
  return NetworkThread::Get().Context;
}

using Security = std::shared_ptr<asio::ssl::context>;

Security MakeSecurity(asio::ssl::context::method side) {
  auto security = std::make_shared<asio::ssl::context>(side);
  SSL_CTX_set_min_proto_version(security->native_handle(), TLS1_2_VERSION);
  return security;
}

// What connections of ours are checked with. Kept, since loading the system's certificates takes 50 ms; for
// the network thread only.
Security CheckingSecurity(const std::string& trustedCertificates) {
  // Kept by file name. An entry is made only after loading has succeeded, so a failure is tried
  // again with the next connection, while a file that changes later is not read again.
  static auto& loaded = *new std::map<std::string, Security>;
  if (auto found = loaded.find(trustedCertificates); found != loaded.end()) return found->second;
  Security security = MakeSecurity(asio::ssl::context::tls_client);
  security->set_default_verify_paths();
  if (!trustedCertificates.empty()) security->load_verify_file(trustedCertificates);
  return loaded[trustedCertificates] = security;
}

// The methods below the line run on the network thread.
class Connection final : public Transport, public std::enable_shared_from_this<Connection> {
 public:
  void Send(std::string bytes) override {
    Post([this, bytes = std::move(bytes)]() mutable {
      m_Outgoing.push_back(std::move(bytes));
      // More than one means that a write is under way and will come to this one in its turn.
      // Before the connection is open, Write does nothing, and Open starts on what has gathered.
      if (m_Outgoing.size() == 1) Write();
    });
  }
  void Finish() override {
    Post([this] {
      m_IsFinishing = true;
      // With bytes still queued, Write gets to the shutdown by itself after the last of them.
      if (m_Outgoing.empty()) Write();
    });
  }
  void Abort() override {
    Post([this] {
      // Dropped before the close, so that the handlers which the close cancels have nobody to
      // tell.
      m_User = nullptr;
      Close();
    });
  }
  template <class Work>
  void Post(Work work) {
    asio::post(Network(), [self = shared_from_this(), work = std::move(work)]() mutable { work(); });
  }

  // ---

  void Dial(const std::string& host, int port, std::shared_ptr<TransportUser> user,
            const NetworkSecurity& settings) {
    m_User = std::move(user);
    m_Host = host;
    m_Settings = settings;
    Error notNumeric;
    Address address = asio::ip::make_address(host, notNumeric);
    if (!notNumeric) return Connect({{address, static_cast<uint16_t>(port)}});
    // A name is looked up on a worker, as that may take long and would hold up all other sockets.
    // The result is posted back, since the connection's fields belong to the network thread.
    WorkerPool::Run({Nobody, [self = shared_from_this(), host, port] {
                       std::vector<tcp::endpoint> endpoints;
                       for (const std::string& found : FindHostAddresses(host))
                         endpoints.emplace_back(asio::ip::make_address(found), static_cast<uint16_t>(port));
                       self->Post([self, endpoints] { self->Connect(endpoints); });
                     }});
  }

  void Accept(tcp::socket socket, const Security& security, std::shared_ptr<TransportUser> user) {
    m_User = std::move(user);
    m_Socket = std::move(socket);
    SendWithoutDelay();
    if (!security) return Open();
    // The secure stream only refers to m_Socket, which must therefore be in place before.
    m_Secure.emplace(m_Socket, *security);
    Handshake(asio::ssl::stream_base::server);
  }

 private:
  void Connect(const std::vector<tcp::endpoint>& endpoints) {
    // Aborted during the look-up: going on would open the closed socket again.
    if (!m_User) return;
    if (endpoints.empty()) return Fail("the host " + m_Host + " is not found");
    asio::async_connect(m_Socket, endpoints,
                        [self = shared_from_this()](Error error, const tcp::endpoint& endpoint) {
                          if (error) return self->Fail(error.message());
                          self->Secure(endpoint.address());
                        });
  }

  // Lets small messages go out at once instead of being held back to be joined. A failure costs
  // only speed, so it is ignored.
  void SendWithoutDelay() {
    Error ignored;
    m_Socket.set_option(tcp::no_delay(true), ignored);
  }

  void Secure(const Address& address) {
    SendWithoutDelay();
    // Judged by the address that was really reached, not by the host's name.
    if (m_Settings.PlainSessionsOnLoopback && address.is_loopback()) return Open();
    try {
      m_Secure.emplace(m_Socket, *CheckingSecurity(m_Settings.TrustedCertificates));
    } catch (const std::exception& failure) {
      return Fail(std::string("can't load the trusted certificates: ") + failure.what());
    }
    m_Secure->set_verify_mode(asio::ssl::verify_peer);
    // A valid certificate is not enough: it must also be made out for this host.
    m_Secure->set_verify_callback(asio::ssl::host_name_verification(m_Host));
    // Names the host in the handshake, so that a server with several can choose the right
    // certificate.
    SSL_set_tlsext_host_name(m_Secure->native_handle(), m_Host.c_str());
    Handshake(asio::ssl::stream_base::client);
  }

  void Handshake(asio::ssl::stream_base::handshake_type side) {
    m_Secure->async_handshake(side, [self = shared_from_this()](Error error) {
      if (error) return self->Fail("no secure connection: " + error.message());
      self->Open();
    });
  }

  // Sends what was queued before the connection was ready. What OnOpen itself sends is posted, and
  // so comes behind that.
  void Open() {
    if (!m_User) return;
    m_IsOpen = true;
    m_User->OnOpen(*this);
    Read();
    Write();
  }

  // Reads and writes are the same for both streams.
  template <class Use>
  void WithStream(Use use) {
    m_Secure ? use(*m_Secure) : use(m_Socket);
  }

  // The next read starts only after OnBytes has returned, as it fills the same buffer: the view
  // given to OnBytes holds just for that call.
  void Read() {
    WithStream([this](auto& stream) {
      stream.async_read_some(
          asio::buffer(m_Incoming),
          [self = shared_from_this()](Error error, size_t count) { self->HandleRead(error, count); });
    });
  }

  void HandleRead(Error error, size_t count) {
    if (!m_User) return;
    // The end of the stream comes as an error too, so a normal close by the other side also
    // reaches OnClosed.
    if (error) return Fail(error.message());
    try {
      m_User->OnBytes(*this, std::string_view(m_Incoming.data(), count));
    } catch (const std::exception& failure) {
      return Fail(failure.what());
    }
    Read();
  }

  void Write() {
    if (!m_IsOpen) return;
    if (m_Outgoing.empty()) {
      // The other side reads to the end and closes, which ends our reading too.
      Error ignored;
      if (m_IsFinishing) m_Socket.shutdown(tcp::socket::shutdown_send, ignored);
      return;
    }
    WithStream([this](auto& stream) {
      // The text stays at the front until it is written whole, since asio does not copy it. Adding
      // to the end of a deque leaves its other elements where they are.
      asio::async_write(stream, asio::buffer(m_Outgoing.front()),
                        [self = shared_from_this()](Error error, size_t) {
                          if (error) return self->Fail(error.message());
                          self->m_Outgoing.pop_front();
                          self->Write();
                        });
    });
  }

  // When a connection breaks, the pending read and write may both fail; the exchange leaves no
  // user for the second.
  void Fail(const std::string& reason) {
    auto user = std::exchange(m_User, nullptr);
    Close();
    if (user) user->OnClosed(reason);
  }

  void Close() {
    Error ignored;
    m_IsOpen = false;
    m_Socket.close(ignored);
  }

  tcp::socket m_Socket{Network()};
  std::optional<asio::ssl::stream<tcp::socket&>> m_Secure;  // none on a plain connection
  std::shared_ptr<TransportUser> m_User;                    // none once it need hear nothing more
  std::string m_Host;
  NetworkSecurity m_Settings;
  bool m_IsOpen = false, m_IsFinishing = false;
  std::array<char, 16384> m_Incoming;
  std::deque<std::string> m_Outgoing;  // the first is being written
};

}  // namespace

// Returns before anything is connected; what is sent meanwhile is queued. The settings are copied
// here, on the caller's thread.
std::shared_ptr<Transport> Dial(const std::string& host, int port, std::shared_ptr<TransportUser> user) {
  auto connection = std::make_shared<Connection>();
  connection->Post([connection, host, port, user = std::move(user), settings = NetworkSecurity::Settings()] {
    connection->Dial(host, port, user, settings);
  });
  return connection;
}

// Held by the listener and by the pending accept, so it lasts until the handler of that accept has
// run, even when the listener is gone.
struct TransportListener::Acceptor : std::enable_shared_from_this<Acceptor> {
  tcp::acceptor Socket{Network()};
  engine::Security Security;  // none for plain connections
  TransportListener::MakeUser MakeUser;

  void AcceptNext() {
    Socket.async_accept([self = shared_from_this()](Error error, tcp::socket socket) {
      // An accept may have succeeded just before the listener closed the socket; then there is no
      // error, and only is_open tells.
      if (error == asio::error::operation_aborted || !self->Socket.is_open()) return;
      if (error) return Console::Error("no more connections are taken: " + error.message());
      auto connection = std::make_shared<Connection>();
      connection->Accept(std::move(socket), self->Security, self->MakeUser(connection));
      self->AcceptNext();
    });
  }
};

TransportListener::TransportListener(int port, const std::string& certificate, MakeUser makeUser)
    : m_Acceptor(std::make_shared<Acceptor>()) {
  m_Acceptor->MakeUser = std::move(makeUser);
  tcp::acceptor& socket = m_Acceptor->Socket;
  // Done on the caller's thread, so that a failure can be thrown from here and the port is known
  // on return.
  try {
    if (!certificate.empty()) {
      m_Acceptor->Security = MakeSecurity(asio::ssl::context::tls_server);
      m_Acceptor->Security->use_certificate_chain_file(certificate);
      m_Acceptor->Security->use_private_key_file(certificate, asio::ssl::context::pem);
    }
    socket.open(tcp::v4());
    socket.set_option(tcp::acceptor::reuse_address(true));
    socket.bind({asio::ip::address_v4::loopback(), static_cast<uint16_t>(port)});
    socket.listen();
    // Asked back from the socket, since for port 0 the system has chosen one.
    m_Port = socket.local_endpoint().port();
  } catch (const std::system_error& error) {
    throw InputOutputError("can't listen on port " + std::to_string(port) + ": " + error.what());
  }
  asio::post(Network(), [acceptor = m_Acceptor] { acceptor->AcceptNext(); });
}

TransportListener::~TransportListener() {
  // Waits, so that the port is free for the next one.
  NetworkThread::Get().Finish([this] {
    Error ignored;
    m_Acceptor->Socket.close(ignored);
  });
}

void LetNetworkWorkForTest() {
  // Asks first, so that a test without connections does not start the network thread.
  if (NetworkThread::IsStarted()) NetworkThread::Get().WorkInFrameOfTest();
}

}  // namespace engine
