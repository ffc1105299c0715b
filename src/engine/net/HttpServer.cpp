/*
 * A small HTTP server on top of TransportListener. Each connection gets a Visitor, which collects
 * bytes until head and body are complete, then parses them into a Question. The question goes
 * through the MainThreadQueue to the handler, and its answer is written back as text before the
 * connection is finished. Visitors hold the handler weakly: once the server is gone, a waiting
 * question aborts its connection instead of calling the handler.
 */
#include "engine/net/HttpServer.h"

#include <charconv>

#include "engine/core/Exceptions.h"
#include "engine/device/MainThreadQueue.h"
#include "engine/net/Transport.h"

namespace engine {

namespace {

constexpr size_t MaxQuestionBytes = 1 << 20;

// The text up to the mark, which goes too; all of it without a mark.
std::string_view CutAt(std::string_view& text, std::string_view mark) {
  // With the mark "&", "a=1&b=2" returns "a=1" and leaves "b=2".
  size_t end = text.find(mark);
  std::string_view cut = text.substr(0, end);
  text.remove_prefix(end == std::string_view::npos ? text.size() : end + mark.size());
  return cut;
}

std::string Decode(std::string_view text) {
  std::string decoded;
  while (!text.empty()) {
    char next = text.front();
    size_t used = 1;
    if (next == '+') next = ' ';
    uint8_t byte = 0;
    // Both signs after the percent must be hexadecimal digits: "a%20b+c" becomes "a b c", while
    // "%zz" or a "%4" at the end stays as it is.
    if (next == '%' && text.size() >= 3 &&
        std::from_chars(text.data() + 1, text.data() + 3, byte, 16).ptr == text.data() + 3) {
      next = static_cast<char>(byte);
      used = 3;
    }
    decoded += next;
    text.remove_prefix(used);
  }
  return decoded;
}

HttpForm ReadForm(std::string_view text) {
  HttpForm form;
  while (!text.empty()) {
    // Cutting the name off leaves the value behind: "a=1&b" gives a with "1" and b with an empty
    // value, and "a=b=c" gives a with "b=c".
    std::string_view value = CutAt(text, "&");
    std::string_view name = CutAt(value, "=");
    form.emplace_back(Decode(name), Decode(value));
  }
  return form;
}

// With a body of 5 bytes and 3 missing ones it announces 8 and sends 5, so the client sees an
// answer that breaks off.
std::string ToText(const HttpServer::Answer& answer) {
  std::string text = "HTTP/1.1 " + std::to_string(answer.Status) +
                     " -\r\nConnection: close\r\nContent-Length: " +
                     std::to_string(answer.Body.size() + answer.MissingBytes) + "\r\n\r\n";
  return text + answer.Body;
}

}  // namespace

// One connection: one question and its answer.
class HttpServer::Visitor final : public TransportUser {
 public:
  Visitor(std::weak_ptr<Handler> handler, std::weak_ptr<Transport> transport)
      : m_Handler(std::move(handler)), m_Transport(std::move(transport)) {}

  void OnBytes(Transport&, std::string_view bytes) override {
    m_Bytes += bytes;
    if (m_Bytes.size() > MaxQuestionBytes) throw InputOutputError("an HTTP request that is too large");
    // Bytes arrive in pieces of any size, so the request is read from its beginning each time.
    // Without the empty line after the head, CutAt returns everything and the sizes are equal:
    // wait for more.
    std::string_view body = m_Bytes;
    std::string_view head = CutAt(body, "\r\n\r\n");
    if (head.size() == m_Bytes.size() || body.size() < ContentLength(head)) return;
    Ask(head, body);
  }
  void OnClosed(const std::string&) override {}

 private:
  static size_t ContentLength(std::string_view head) {
    // Begins with the line break, so that it matches at the start of a header line and not inside
    // another name. It must be lower case, since just the head's letters are converted. A missing
    // or unreadable length counts as 0.
    constexpr std::string_view name = "\r\ncontent-length: ";
    auto isSame = [](char a, char b) { return std::tolower(static_cast<uint8_t>(a)) == b; };
    auto found = std::search(head.begin(), head.end(), name.begin(), name.end(), isSame);
    size_t length = 0;
    if (found != head.end()) std::from_chars(&*found + name.size(), head.data() + head.size(), length);
    return length;
  }

  void Ask(std::string_view head, std::string_view body) {
    Question question;
    question.Method = CutAt(head, " ");
    std::string_view address = CutAt(head, " ");
    question.Path = Decode(CutAt(address, "?"));
    question.Query = ReadForm(address);
    question.Form = ReadForm(body);
    // Question owns copies of its texts, because the views point into m_Bytes. Holding the
    // transport itself keeps it alive until the handler has answered.
    MainThreadQueue::Add({Nobody, [handler = m_Handler, transport = m_Transport.lock(), question] {
                            auto present = handler.lock();
                            if (!present) return transport->Abort();
                            Answer answer = (*present)(question);
                            if (answer.IsSilent) return;
                            transport->Send(ToText(answer));
                            transport->Finish();
                          }});
  }

  std::weak_ptr<Handler> m_Handler;
  std::weak_ptr<Transport> m_Transport;
  std::string m_Bytes;
};

std::string HttpServer::Question::Field(std::string_view name) const {
  // The address comes first: a field in both gives its value there, and among equal names the
  // first one wins.
  for (const HttpForm* form : {&Query, &Form})
    for (const auto& [key, value] : *form)
      if (key == name) return value;
  return "";
}

HttpServer::HttpServer(int port, Handler handler, const std::string& certificate)
    : m_Handler(std::make_shared<Handler>(std::move(handler))) {
  auto makeVisitor = [handler = std::weak_ptr(m_Handler)](const std::shared_ptr<Transport>& transport) {
    return std::make_shared<Visitor>(handler, transport);
  };
  m_Listener = std::make_unique<TransportListener>(port, certificate, makeVisitor);
  // Asks the listener for the port, since a given 0 stands for one that is chosen there.
  m_Address =
      (certificate.empty() ? "http://127.0.0.1:" : "https://127.0.0.1:") + std::to_string(m_Listener->Port());
}

HttpServer::~HttpServer() = default;

}  // namespace engine
