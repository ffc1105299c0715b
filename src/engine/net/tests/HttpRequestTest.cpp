/*
 * Runs HTTP requests against servers that the tests open on this machine and against files in the
 * test folder. A test starts a request, waits through the fixture until it is done, and then looks
 * at its Error and Body or at what the server's handler wrote down. The handlers capture local
 * variables by reference, so these are declared before the server that uses them.
 */
#include "engine/net/HttpRequest.h"

#include <fstream>

#include "engine/net/HttpServer.h"
#include "engine/net/NetworkSecurity.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

using Question = HttpServer::Question;
using Answer = HttpServer::Answer;

const std::string Certificate = "src/engine/net/tests/data/localhost.pem";

class HttpRequestTest : public EngineTest {
 protected:
  // A failed request is done too, so true says nothing about success; the tests look at Error or
  // Body afterwards.
  bool WaitFor(const Pin<HttpRequest>& request) {
    return WaitUntil([&] { return request->IsDone(); });
  }
};

TEST_F(HttpRequestTest, GetsAndPosts) {
  std::vector<Question> asked;
  HttpServer server(0, [&](const Question& question) {
    asked.push_back(question);
    // The explicit length keeps the zero byte; from the bare literal the string would end after
    // "a", and a body cut at its first zero would go unnoticed.
    return Answer{.Body = std::string("a\0b", 3)};
  });

  std::string address = server.Address() + "/get/serverlist?aid=7&name=a%20b";
  auto request = HttpRequest::Get(address);
  EXPECT_FALSE(request->IsDone());
  ASSERT_TRUE(WaitFor(request));
  EXPECT_EQ(request->Error(), "");
  EXPECT_EQ(request->Address(), address);
  EXPECT_EQ(request->Body(), std::string("a\0b", 3));
  EXPECT_EQ(request->Progress(), 1);
  EXPECT_EQ(asked[0].Method, "GET");
  EXPECT_EQ(asked[0].Path, "/get/serverlist");
  EXPECT_EQ(asked[0].Field("name"), "a b");

  // The values hold the characters that separate or replace others in an encoded form, a letter
  // outside ASCII and an empty text. The server must read back the very same pairs.
  HttpForm form = {{"token", "a+b=c&d é"}, {"appid", "1"}, {"empty", ""}};
  ASSERT_TRUE(WaitFor(HttpRequest::Post(server.Address() + "/order/create", form)));
  EXPECT_EQ(asked[1].Method, "POST");
  EXPECT_EQ(asked[1].Form, form);

  ASSERT_TRUE(WaitFor(HttpRequest::Post(server.Address() + "/empty")));
  EXPECT_EQ(asked[2].Method, "POST");
  EXPECT_TRUE(asked[2].Form.empty());
}

TEST_F(HttpRequestTest, ReadsFilesOfTheDevice) {
  std::string path = TestFolder() + "/50% off #1?.txt";
  std::ofstream(path) << "content";
  for (const std::string& address : {path, "file://" + path}) {
    auto request = HttpRequest::Get(address);
    ASSERT_TRUE(WaitFor(request));
    EXPECT_EQ(request->Body(), "content") << request->Error();
  }
  auto missing = HttpRequest::Get(TestFolder() + "/missing");
  ASSERT_TRUE(WaitFor(missing));
  EXPECT_NE(missing->Error(), "");
}

TEST_F(HttpRequestTest, TellsWhatWentWrong) {
  NetworkSecurity::Settings().PlainSessionsOnLoopback = true;  // counts for sessions only
  HttpServer server(0, [](const Question& question) -> Answer {
    if (question.Path == "/cut") return {.Body = "ab", .MissingBytes = 5};
    return {.Status = 404, .Body = "nothing here"};
  });
  HttpServer secure(
      0, [](const Question&) { return Answer{.Body = "secret"}; }, Certificate);
  // The temporary server is gone at the end of this statement, which leaves an address where
  // nobody listens.
  std::string nobody = HttpServer(0, nullptr).Address();

  for (const std::string& address :
       {server.Address() + "/missing", server.Address() + "/cut", nobody, secure.Address(),
        std::string("no address"), std::string("ftp://127.0.0.1/")}) {
    auto request = HttpRequest::Get(address);
    // Get neither throws nor reports at once, even for text that is no address; the error shows up
    // only after waiting.
    EXPECT_EQ(request->Error(), "");
    ASSERT_TRUE(WaitFor(request)) << address;
    EXPECT_NE(request->Error(), "") << address;
  }

  // The server that was refused in the loop is accepted by a new request once its certificate is
  // trusted.
  NetworkSecurity::Settings().TrustedCertificates = Certificate;
  auto trusted = HttpRequest::Get(secure.Address());
  ASSERT_TRUE(WaitFor(trusted));
  EXPECT_EQ(trusted->Body(), "secret") << trusted->Error();
}

TEST_F(HttpRequestTest, ManyRunAtOnceAndCanBeDisposed) {
  int silentCount = 0;
  Pin<HttpRequest> unwanted;
  HttpServer server(0, [&](const Question& question) {
    if (question.Path == "/unwanted") unwanted->Dispose();
    if (question.Path == "/silent") ++silentCount;
    return Answer{.IsSilent = question.Path == "/silent"};
  });
  std::vector<Pin<HttpRequest>> silent;
  // These eight stay open without an answer, so the later requests show that waiting ones do not
  // hold up others.
  for (int i = 0; i < 8; ++i) silent.push_back(HttpRequest::Get(server.Address() + "/silent"));
  ASSERT_TRUE(WaitUntil([&] { return silentCount == 8; }));

  unwanted = HttpRequest::Get(server.Address() + "/unwanted");
  auto answered = HttpRequest::Get(server.Address());
  ASSERT_TRUE(WaitFor(answered));
  for (auto& request : silent) request->Dispose();
  // One more full request gives the disposed ones time to react; they must neither become done nor
  // report an error.
  ASSERT_TRUE(WaitFor(HttpRequest::Get(server.Address())));
  EXPECT_FALSE(unwanted->IsDone());
  EXPECT_FALSE(silent[0]->IsDone());
  EXPECT_EQ(silent[0]->Error(), "");
}

}  // namespace

}  // namespace engine
