/*
 * Runs the loader against a local HTTP server to check that a request ends once, with a body, an
 * error or a timeout, and that a disposed one stays quiet. Both callbacks append to one string, so
 * comparing all of it also catches repeated calls.
 */
#include "net/WWWLoader.h"

#include "engine/io/Files.h"
#include "engine/net/HttpServer.h"
#include "testing/GameTest.h"

namespace game {

using engine::Nobody;

namespace {

using WWWLoaderTest = GameTest;

TEST_F(WWWLoaderTest, EachRequestEndsOnce) {
  auto* loader = WWWLoader::Instance().Get();
  engine::HttpServer server(0, [](const engine::HttpServer::Question& question) {
    return engine::HttpServer::Answer{.Status = question.Path == "/missing" ? 404 : 200,
                                      .Body = question.Field("name"),
                                      .IsSilent = question.Path == "/silent"};
  });
  std::string events;
  auto load = [&](const std::string& path, float seconds) {
    return loader->Load(
        server.Address() + path,
        {Nobody, [&](const engine::HttpRequest& request) { events += "got " + request.Body(); }},
        {Nobody, [&](const std::string& error) { events += error.empty() ? "late " : "failed "; }}, seconds);
  };

  load("/?name=Ada", 10);
  ASSERT_TRUE(WaitUntil([&] { return events == "got Ada"; }));
  load("/missing", 10);
  ASSERT_TRUE(WaitUntil([&] { return events == "got Adafailed "; }));

  std::string disposed = load("/silent", 1), silent = load("/silent", 5);
  loader->DisposeByKey(disposed);
  // This makes 4.5 s, past the disposed request's limit of 1 s but short of the other's 5 s. Two
  // more frames reach 5.4 s.
  Frames(10, 0.45f);
  EXPECT_EQ(events, "got Adafailed ");
  EXPECT_TRUE(loader->GetWWWByKey(silent));
  Frames(2, 0.45f);
  EXPECT_EQ(events, "got Adafailed late ");
  EXPECT_FALSE(loader->GetWWWByKey(silent));

  // The names of accounts stand in addresses.
  std::string folder = engine::Files::PersistentFolder() + "/log/";
  // The first request carried this name in its query.
  EXPECT_EQ(engine::Files::Read(folder + engine::Files::List(folder).at(0)).find("Ada"), std::string::npos);
}

}  // namespace

}  // namespace game
