/*
 * Runs HTTP requests with a time limit, in two ways. Load and Post keep the request under a key
 * and start a routine that looks at it once a frame and then calls back; Fetch and FetchPost give
 * out an object to wait for, without the map or the loader. Both measure the limit in real time.
 */
#include "net/WWWLoader.h"

#include "engine/core/Clock.h"
#include "foundation/GameUtils.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"

namespace game {

using engine::HttpRequest;
using engine::Pin;

namespace {

// The query may name the account.
std::string WithoutQuery(const std::string& address) {
  // Without a '?' find gives npos, and substr then takes the whole address.
  return address.substr(0, address.find('?'));
}

}  // namespace

WWWAnswer::WWWAnswer(Pin<HttpRequest> request, float waitSeconds)
    : m_Request(std::move(request)), m_End(engine::Clock::RealTime() + waitSeconds) {
  // Reads the member, as the parameter has been moved from by now.
  LoggerHelper::Info("load " + WithoutQuery(m_Request->Address()));
}

bool WWWAnswer::IsDone() const {
  return m_Request->IsDone() || engine::Clock::RealTime() >= m_End;
}

std::string WWWAnswer::Error() const {
  // Also says "time out" while the request is still running, so ask once IsDone is true.
  return m_Request->IsDone() ? m_Request->Error() : "time out";
}

Pin<WWWAnswer> WWWLoader::Fetch(const std::string& address, float waitSeconds) {
  return engine::Make<WWWAnswer>(HttpRequest::Get(address), waitSeconds);
}

Pin<WWWAnswer> WWWLoader::FetchPost(const std::string& address, const engine::HttpForm& form,
                                    float waitSeconds) {
  return engine::Make<WWWAnswer>(HttpRequest::Post(address, form), waitSeconds);
}

std::string WWWLoader::Load(const std::string& address, Success success, Error error, float waitSeconds) {
  return Start(HttpRequest::Get(address), std::move(success), std::move(error), waitSeconds);
}

std::string WWWLoader::Post(const std::string& address, const engine::HttpForm& form, Success success,
                            Error error, float waitSeconds) {
  return Start(HttpRequest::Post(address, form), std::move(success), std::move(error), waitSeconds);
}

HttpRequest* WWWLoader::GetWWWByKey(const std::string& key) const {
  auto found = m_Requests.find(key);
  return found == m_Requests.end() ? nullptr : found->second.Get();
}

std::string WWWLoader::Start(Pin<HttpRequest> request, Success success, Error error, float waitSeconds) {
  LoggerHelper::Info("load " + WithoutQuery(request->Address()));
  std::string key = GameUtils::GetUniqueID();
  // Stored before the routine starts, because Follow looks the request up by its key.
  m_Requests[key] = std::move(request);
  StartRoutine(Follow(key, std::move(success), std::move(error), waitSeconds));
  return key;
}

// The parameters are taken by value, since the routine lives on after Start has returned.
engine::Routine WWWLoader::Follow(std::string key, Success success, Error error, float waitSeconds) {
  double end = engine::Clock::RealTime() + waitSeconds;
  do {
    // Waiting comes before the first look, so the caller has the key before a callback can come.
    co_await engine::NextFrame();
    // DisposeByKey has removed the request: the routine ends without a callback.
    if (!m_Requests.contains(key)) co_return;
  } while (!m_Requests[key]->IsDone() && engine::Clock::RealTime() < end);

  Pin<HttpRequest> request = m_Requests[key];
  // Removed before the callback, which thus finds the key gone and may begin a new load; the local
  // Pin keeps the request alive until then.
  m_Requests.erase(key);
  std::string address = WithoutQuery(request->Address());
  if (request->IsDone() && request->Error().empty()) {
    LoggerHelper::Info("loaded " + address);
    if (success) success(*request);
  } else {
    std::string reason = request->IsDone() ? request->Error() : "time out";
    LoggerHelper::Warning("load " + address + " failed: " + reason);
    if (error) error(request->Error());
  }
}

MANAGER(WWWLoader)

}  // namespace game
