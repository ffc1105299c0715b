#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/net/HttpRequest.h"

namespace engine {

class TransportListener;

// Answers HTTP requests of programs on this machine: for the sample server and tests. The handler is called
// through the MainThreadQueue.
//   HttpServer server(0, [](const auto& question) { return HttpServer::Answer{.Body = question.Path}; });
class HttpServer {
 public:
  struct Question {
    std::string Method;
    std::string Path;  // "/get/serverlist"
    HttpForm Query;    // decoded fields of the address
    HttpForm Form;     // and of the body
    // The value of a field of either, or empty.
    std::string Field(std::string_view name) const;
  };
  struct Answer {
    int Status = 200;
    std::string Body;
    bool IsSilent = false;    // the connection stays open without a word
    size_t MissingBytes = 0;  // so many are announced, but cut off
  };
  using Handler = std::function<Answer(const Question&)>;

  // Port 0 takes a free one. With a PEM file that holds a certificate and its key, it speaks HTTPS.
  HttpServer(int port, Handler handler, const std::string& certificate = "");
  ~HttpServer();

  // "http://127.0.0.1:4711"
  const std::string& Address() const { return m_Address; }

 private:
  class Visitor;

  std::shared_ptr<Handler> m_Handler;
  std::unique_ptr<TransportListener> m_Listener;
  std::string m_Address;
};

}  // namespace engine
