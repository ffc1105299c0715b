#pragma once

#include "engine/net/HttpRequest.h"
#include "foundation/Singleton.h"

namespace game {

// An answer that a routine waits for, for so many seconds at most:
//   auto answer = WWWLoader::Fetch(address, 10);
//   co_await answer;
//   if (answer->Error().empty()) Use(answer->Body());
class WWWAnswer final : public engine::AsyncOperation {
 public:
  WWWAnswer(engine::Pin<engine::HttpRequest> request, float waitSeconds);

  bool IsDone() const override;
  float Progress() const override { return m_Request->Progress(); }
  std::string Error() const;
  const std::string& Body() const { return m_Request->Body(); }

 private:
  engine::Pin<engine::HttpRequest> m_Request;
  double m_End;
};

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
  // Needs no callback, and no loader.
  static engine::Pin<WWWAnswer> Fetch(const std::string& address, float waitSeconds);
  static engine::Pin<WWWAnswer> FetchPost(const std::string& address, const engine::HttpForm& form,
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
