#include "engine/io/Files.h"
#include "init.pb.h"
#include "net/WWWLoader.h"
#include "protocol/Messages.h"
#include "testing/ServerTest.h"

namespace server {

namespace {

using engine::Json;

class SampleServerTest : public game::ServerTest {
 protected:
  // The answer's text, or the error.
  std::string Ask(const std::string& question, const engine::HttpForm& form = {}) {
    std::string answer;
    auto onSuccess = [&](const engine::HttpRequest& request) { answer = "answer: " + request.Body(); };
    auto onError = [&](const std::string& error) { answer = "error: " + error; };
    game::WWWLoader::Instance()->Post(Server.PublisherAddress() + question, form, onSuccess, onError, 10);
    EXPECT_TRUE(WaitUntil([&] { return !answer.empty(); }));
    return answer;
  }
  Json Data(const std::string& answer) { return Json::Parse(answer.substr(8))["responseData"]; }
};

TEST_F(SampleServerTest, SignsPlayersIn) {
  Json first = Data(Ask("/account/login?", {{"deviceid", "phone"}}));
  EXPECT_EQ(first.Int("isNew"), 1);
  EXPECT_EQ(first["connectInfo"].At(0).Ints("ports"), std::vector{Server.Port()});
  EXPECT_EQ(first["serverInfo"].Text("zone"), SampleServer::Zone);
  Player& player = *Server.AllPlayers().Find(first.Long("aid"));
  EXPECT_TRUE(player.HasToken(first.Text("token")));

  Json second = Data(Ask("/account/login?", {{"deviceid", "phone"}}));
  EXPECT_EQ(second.Int("isNew"), 0);
  EXPECT_EQ(second.Long("aid"), first.Long("aid"));
  EXPECT_FALSE(player.HasToken(first.Text("token")));

  EXPECT_EQ(Data(Ask("/game/state?&serverid=1")).Int("state", -1), 0);
  Json list = Json::Parse(Ask("/get/serverlist?aid=" + first.Text("aid")).substr(8));
  EXPECT_EQ(list["serverList"].At(0)["userInfo"].At(0).Long("uid"), first.Long("uid"));
  EXPECT_TRUE(Ask("/unknown").starts_with("error: "));
}

TEST_F(SampleServerTest, KeepsItsPlayers) {
  std::string file = TestFolder() + "/players.json", token;
  ::Response answer;
  answer.set_seqid(7);
  answer.mutable_detail()->PackFrom(::Error());
  {
    Players players(file);
    Player& player = players.Add("phone");
    player.Kept<Init>().set_name("Ada");
    token = player.NewToken();
    player.RememberAnswer(answer);
    players.Save();
  }
  EXPECT_EQ(engine::Files::Read(file).find(token), std::string::npos);
  Players players(file);
  Player* player = players.FindByDevice("phone");
  ASSERT_TRUE(player);
  EXPECT_EQ(player->Kept<Init>().name(), "Ada");
  EXPECT_EQ(player->Kept<Init>().hero_size(), 2);
  EXPECT_TRUE(player->HasToken(token));
  ASSERT_TRUE(player->FindAnswer(7));
  EXPECT_TRUE(*player->FindAnswer(7) == answer);
}

}  // namespace

}  // namespace server
