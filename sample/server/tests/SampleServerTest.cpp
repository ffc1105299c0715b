#include "engine/io/Files.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "net/PlayerCommands.h"
#include "net/SessionManager.h"
#include "net/WWWLoader.h"
#include "player.pb.h"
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
  EXPECT_EQ(player->Kept<Init>().hero_size(), 4);
  EXPECT_TRUE(player->HasToken(token));
  ASSERT_TRUE(player->FindAnswer(7));
  EXPECT_TRUE(*player->FindAnswer(7) == answer);

  engine::Files::Write(file, engine::Files::Read(file).substr(0, 99));
  EXPECT_FALSE(Players(file).FindByDevice("phone"));
  EXPECT_EQ(engine::Files::Read(file + ".damaged").size(), 99u);
}

TEST_F(SampleServerTest, MayBeKilledAtAnyTime) {
  std::string file = TestFolder() + "/players.json";
  auto play = [](SampleServer& server) {
    game::DataManager::Instance()->CacheServerConnectInfo("127.0.0.1", {server.Port()});
  };
  SampleServer killed({.SaveFile = file});
  PlayerOnServer = &killed.AllPlayers().Add("phone");
  SignIn();
  killed.AllPlayers().Save();
  play(killed);
  game::SessionManager::Instance()->StartService(nullptr);
  ASSERT_TRUE(PlayUntil([&] { return killed.Commands == 1; }));  // the activities are asked for at each login

  killed.Misbehave.Drop = 1;
  int answers = 0;
  ModifyNameRequest request;
  request.set_playername("Ada");
  game::ModifyNameCommand.Send(request, [&] { ++answers; });
  ASSERT_TRUE(PlayUntil([&] { return killed.Commands == 2; }));

  SampleServer next({.SaveFile = file});
  play(next);
  killed.Disconnect();
  ASSERT_TRUE(PlayUntil([&] { return answers == 1; }));
  Play(1);
  EXPECT_EQ(next.AllPlayers().FindByDevice("phone")->Kept<Init>().name(), "Ada");
  EXPECT_EQ(next.Commands, 1);
}

}  // namespace

}  // namespace server
