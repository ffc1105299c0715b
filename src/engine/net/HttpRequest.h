#pragma once

#include <string>
#include <vector>

#include "engine/core/Routine.h"

namespace engine {

// Form fields in the order in which they are sent, URL-encoded.
using HttpForm = std::vector<std::pair<std::string, std::string>>;

// A request over HTTP, under way from the moment it is made:
//   auto request = HttpRequest::Get(address);
//   co_await request;
//   if (request->Error().empty()) Use(request->Body());
// Its result shows on the main thread, in a later frame. It never times out: its caller decides how long to
// wait, and disposes it.
class HttpRequest final : public AsyncOperation {
 public:
  // The address may also name a file of the device: "file:///…" or an absolute path.
  static Pin<HttpRequest> Get(std::string address);
  static Pin<HttpRequest> Post(std::string address, const HttpForm& form = {});

  bool IsDone() const override { return m_IsDone; }
  float Progress() const override;

  // As it was given.
  const std::string& Address() const { return m_Address; }
  // The answer's bytes; empty until done.
  const std::string& Body() const { return m_Body; }
  // What went wrong; empty until done, and on success. A status of 400 or above is an error.
  const std::string& Error() const { return m_Error; }

  // Aborts it, as dropping the last Pin does. Nothing more is delivered: what was not done stays so.
  void Dispose();

 private:
  class Transfer;
  class Carrier;

  HttpRequest(std::string address, const std::string* body);
  ~HttpRequest() override;
  void Finish(const std::string& error);

  std::string m_Address;
  std::string m_Body;
  std::string m_Error;
  bool m_IsDone = false;
  std::shared_ptr<Transfer> m_Transfer;  // while under way
};

}  // namespace engine
