#pragma once

#include "engine/net/HttpRequest.h"
#include "foundation/Singleton.h"

namespace game {

// The game's HTTP requests beside the session: each ends in time, with one call of one of its callbacks.
class WWWLoader final : public Singleton<WWWLoader> {
 public:
  using Success = engine::Callback<void(const engine::HttpRequest& request)>;
  // Without a text when the time ran out.
  using Error = engine::Callback<void(const std::string& text)>;

  // Either callback may be none. The answer is a key for DisposeByKey.
  std::string Load(const std::string& address, Success success, Error error, float waitSeconds);
  std::string Post(const std::string& address, const engine::HttpForm& form, Success success, Error error,
                   float waitSeconds);
  // Aborts a request: no callback comes. One that has ended does nothing.
  void DisposeByKey(const std::string& key) { m_Requests.erase(key); }
  // None when it has ended.
  engine::HttpRequest* GetWWWByKey(const std::string& key) const;

 private:
  std::string Start(engine::Pin<engine::HttpRequest> request, Success success, Error error,
                    float waitSeconds);
  engine::Routine Follow(std::string key, Success success, Error error, float waitSeconds);

  std::map<std::string, engine::Pin<engine::HttpRequest>> m_Requests;  // under way
};

}  // namespace game
