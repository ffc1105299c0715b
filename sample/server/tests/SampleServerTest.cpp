#include "engine/io/Files.h"
#include "features/profile/PlayerCommands.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/SessionManager.h"
#include "net/WWWLoader.h"
#include "player.pb.h"
#include "protocol/Messages.h"
#include "reward.pb.h"
#include "server/Answer.h"
#include "shop.pb.h"
#include "testing/ServerTest.h"

namespace server {

namespace {

using engine::Json;
using engine::Nobody;

// A row of the shop: two of the goods, for gold and a token.
// What is paid with was given on the server alone.
const game::Command<BuyGoodsRequest, BuyGoodsResponse> BuyCommand("test.buy",
                                                                  {.Costs = game::Payment::InSteps});
const Answer buy(BuyCommand, [](Player& player, const auto& request, auto& reply) {
  player.Pay({ResourceType, 2, 100}, reply, request.count());
  player.Pay({ItemType, 2001, 1}, reply);
  player.GiveReward(103, reply, request.count());  // 60 gold and six medals
  player.Give({HeroType, 1005, 1}, reply, request.count());
});

class SampleServerTest : public game::ServerTest {
 protected:
  // The answer's text, or the error.
  std::string Ask(const std::string& question, const engine::HttpForm& form = {}) {
    std::string answer;
    auto onSuccess = [&](const engine::HttpRequest& request) { answer = "answer: " + request.Body(); };
    auto onError = [&](const std::string& error) { answer = "error: " + error; };
    game::WWWLoader::Instance()->Post(Server.PublisherAddress() + question, form, {engine::Nobody, onSuccess},
                                      {engine::Nobody, onError}, 10);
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

TEST_F(SampleServerTest, KnowsWhoHasLinkedHisAccountOnEveryDevice) {
  auto login = [this](const char* device, const char* token) {
    return Data(Ask("/account/login?", {{"deviceid", device}, {"token", token}}));
  };
  auto link = [this](const Json& account, const char* token, const std::string& proof) {
    return Ask("/binding?", {{"aid", account.Text("aid")}, {"token", token}, {"logintoken", proof}});
  };
  const Json first = login("phone", ""), second = login("tablet", "");
  const std::string proof = first.Text("token");
  EXPECT_THAT(Ask("/replaceAccount?", {{"token", "Ada"}}), testing::HasSubstr("FAIL")) << "she has none yet";
  EXPECT_THAT(link(first, "", proof), testing::HasSubstr("FAIL"));
  EXPECT_THAT(link(first, "Eve", ""), testing::HasSubstr("FAIL")) << "she only knows its number";
  EXPECT_EQ(Data(link(first, "Ada", proof)).Text("accounttype"), "firebase");
  EXPECT_EQ(Data(link(first, "Ada", proof)).Text("token"), proof) << "the first answer was lost";
  EXPECT_THAT(link(second, "Ada", second.Text("token")), testing::HasSubstr("FAIL"));
  EXPECT_EQ(login("phone", "").Text("aid"), first.Text("aid"));
  EXPECT_EQ(Data(Ask("/replaceAccount?", {{"token", "Ada"}})).Text("aid"), first.Text("aid"));
  EXPECT_EQ(login("tablet", "Ada").Text("aid"), first.Text("aid"));
  EXPECT_EQ(login("tablet", "").Text("aid"), second.Text("aid"));
}

TEST_F(SampleServerTest, WhoSignsInFromTheStartFindsHisAccountOnEveryDevice) {
  auto login = [this](const char* device, const char* token) {
    return Data(Ask("/account/login?", {{"deviceid", device}, {"token", token}})).Text("aid");
  };
  const std::string ada = login("phone", "Ada"), begun = login("tablet", "");
  EXPECT_EQ(login("new phone", "Ada"), ada);
  EXPECT_EQ(login("tablet", "Bob"), begun) << "he takes along what he has begun";
  EXPECT_EQ(login("new phone", "Bob"), begun);
  EXPECT_NE(login("phone", "Eve"), ada) << "it belongs to somebody else";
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
  Player* player = players.FindByKey("phone");
  ASSERT_TRUE(player);
  EXPECT_EQ(player->Kept<Init>().name(), "Ada");
  EXPECT_EQ(player->Kept<Init>().hero_size(), 4);
  EXPECT_TRUE(player->HasToken(token));
  ASSERT_TRUE(player->FindAnswer(7));
  EXPECT_TRUE(*player->FindAnswer(7) == answer);

  const int64_t aid = player->Aid();
  engine::Files::Write(file, engine::Files::Read(file).substr(0, 99));
  EXPECT_FALSE(Players(file).FindByKey("phone"));
  engine::Clock::AdvanceForTest(60);
  EXPECT_GT(Players(file).Add("phone").Aid(), aid) << "the device knows what that one was taught";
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
  ASSERT_TRUE(PlayUntil(&HasSettled));  // some things are asked for at each login
  int commandsOfLogin = killed.Commands;

  killed.Misbehave.Drop = 1;
  int answers = 0;
  ModifyNameRequest request;
  request.set_playername("Ada");
  game::ModifyNameCommand.Send(request, {engine::Nobody, [&] { ++answers; }});
  ASSERT_TRUE(PlayUntil([&] { return killed.Commands > commandsOfLogin; }));

  SampleServer next({.SaveFile = file});
  play(next);
  killed.Disconnect();
  ASSERT_TRUE(PlayUntil([&] { return answers == 1; }));
  Play(1);
  EXPECT_EQ(next.AllPlayers().FindByKey("phone")->Kept<Init>().name(), "Ada");
  EXPECT_EQ(answers, 1);
  PlayerOnServer = nullptr;  // who ends with his server
}

// Otherwise the game would ask again, and the player pay twice.
TEST_F(SampleServerTest, AnswersAlthoughTheDiskIsFull) {
  const std::string file = TestFolder() + "/players.json", blocked = file + ".new";
  SampleServer server({.SaveFile = file});
  PlayerOnServer = &server.AllPlayers().Add("phone");
  SignIn();
  game::DataManager::Instance()->CacheServerConnectInfo("127.0.0.1", {server.Port()});
  game::SessionManager::Instance()->StartService(nullptr);
  ASSERT_TRUE(PlayUntil(&HasSettled));
  auto rename = [&](const char* name) {
    bool isDone = false;
    ModifyNameRequest request;
    request.set_playername(name);
    game::ModifyNameCommand.Send(request, {engine::Nobody, [&] { isDone = true; }});
    return PlayUntil([&] { return isDone; });
  };
  auto saved = [&] { return Players(file).FindByKey("phone")->Kept<Init>().name(); };
  engine::Files::MakeFolder(blocked);
  ExpectError("The players are not saved");
  EXPECT_TRUE(rename("Ada"));
  EXPECT_NE(saved(), "Ada");
  engine::Files::Delete(blocked);
  EXPECT_TRUE(rename("Bea"));
  EXPECT_EQ(saved(), "Bea");
  PlayerOnServer = nullptr;  // who ends with his server
}

TEST_F(SampleServerTest, APurchaseFollowsTheTables) {
  MayDiffer.insert(Everything);
  LoadSampleTables();
  Login();
  const Init& state = PlayerOnServer->Kept<Init>();
  BuyGoodsResponse reply;
  int refusals = 0;
  auto buyGoods = [&](int count) {
    reply.Clear();
    BuyGoodsRequest request;
    request.set_count(count);
    auto command =
        BuyCommand.Send(request, {engine::Nobody, [&](const BuyGoodsResponse& answer) { reply = answer; }});
    command->FailCallBack = {engine::Nobody, [&](const Error* error) { refusals += error->code() == 3; }};
    EXPECT_TRUE(PlayUntil(&HasSettled));
  };
  auto amounts = [&] { return std::vector{state.resource(0).count(), state.resource(1).count()}; };

  // Without the token, the gold stays as well.
  buyGoods(2);
  EXPECT_EQ(refusals, 1);
  EXPECT_THAT(amounts(), testing::ElementsAre(5000, 300));

  BuyGoodsResponse present;
  PlayerOnServer->Give({ItemType, 2001, 5}, present);
  buyGoods(2);
  EXPECT_THAT(amounts(), testing::ElementsAre(5100, 330));
  ASSERT_EQ(reply.costlist().cost_size(), 2);
  EXPECT_EQ(reply.costlist().cost(0).costcount(), 200);
  EXPECT_EQ(reply.costlist().cost(0).count(), 4800);
  EXPECT_EQ(reply.costlist().cost(1).count(), 4);
  ASSERT_EQ(reply.rewardlist().reward_size(), 5);
  EXPECT_EQ(reply.rewardlist().reward(0).rewardcount(), 300);
  EXPECT_EQ(reply.rewardlist().reward(0).resource().count(), 5100);
  EXPECT_EQ(reply.rewardlist().reward(2).item().count(), 12);
  EXPECT_EQ(reply.rewardlist().reward(4).hero().uuid(), 6);
  EXPECT_EQ(state.hero_size(), 6);

  for (int count : {60, -1}) buyGoods(count);
  EXPECT_EQ(refusals, 3);
  EXPECT_THAT(amounts(), testing::ElementsAre(5100, 330));
}

// The amounts in a push are later ones than those in the answer before it.
TEST_F(SampleServerTest, OnASlowLineNoPushOvertakesAnAnswer) {
  MayDiffer.insert(Everything);
  Login();
  BuyGoodsResponse present;
  PlayerOnServer->Give({ItemType, 2001, 5}, present);
  Server.Misbehave = {.Delay = 1};
  game::MyInfoCommand.Fetch();
  Play(0.5);
  bool isAnswered = false;
  BuyGoodsRequest request;
  request.set_count(1);
  BuyCommand.Send(request, {engine::Nobody, [&](const BuyGoodsResponse&) { isAnswered = true; }});
  Play(0.2);
  PlayerOnServer->Give({PlayerExp, 0, 60}, present);
  PlayerOnServer->RiseInLevel();
  ASSERT_TRUE(PlayUntil([] { return game::PlayerData::Get().PlayerLevel() == 2; }));
  EXPECT_TRUE(isAnswered);
}

TEST_F(SampleServerTest, PlayersGrowAndRest) {
  LoadSampleTables();
  Player& player = Server.AllPlayers().Add("phone");
  Resource& stamina = *player.Kept<Init>().mutable_resource(2);
  player.CatchUp();
  EXPECT_EQ(stamina.count(), 120);
  BuyGoodsResponse reply;
  player.Pay({ResourceType, Stamina, 50}, reply);
  engine::Clock::AdvanceForTest(10 * 360 + 100);
  player.CatchUp();
  EXPECT_EQ(stamina.count(), 80);
  engine::Clock::AdvanceForTest(300);
  player.CatchUp();
  EXPECT_EQ(stamina.count(), 81);

  // 60 and 100 points to the third level; each brings stamina and a present.
  player.Give({PlayerExp, 0, 200}, reply);
  player.RiseInLevel();
  EXPECT_EQ(player.Kept<Init>().playerlevel(), 3);
  EXPECT_EQ(player.Kept<Init>().playerexp(), 40);
  EXPECT_EQ(stamina.count(), 81 + 11 + 12);
  EXPECT_EQ(player.Kept<Init>().resource(1).count(), 300 + 10) << "diamonds";
  EXPECT_EQ(player.TakePushes().at(0).Name, "push.levelUp");
}

// Whatever the player does to his clock.
TEST_F(SampleServerTest, OnlyTimeInTheGameCountsAsOnline) {
  MayDiffer.insert(Everything);
  Login();
  const OnlineInfo& online = PlayerOnServer->Kept<Init>().onlineinfo();
  int64_t before = online.onlinetime();
  constexpr int64_t day = 86'400'000'000'000;
  for (int64_t days : {1, -2}) {
    Play(30);
    engine::Clock::SetWallTimeForTest(engine::Clock::WallTime() + days * day);
  }
  Play(10);
  EXPECT_NEAR(online.onlinetime() - before, 70'000, 11'000);
  EXPECT_NEAR(online.time() - PlayerOnServer->Kept<Init>().servertime(), online.onlinetime() - before,
              11'000);
  Server.Restart(1000);
  Play(500);
  EXPECT_NEAR(online.onlinetime() - before, 70'000, 1'000) << "none of it is lost with the connection";
}

// A gift to the neighbour that its giver can't pay in the end.
TEST_F(SampleServerTest, WhatIsRefusedChangesNobody) {
  Player &giver = Server.AllPlayers().Add("phone"), &neighbour = *Server.AllPlayers().Find(112);
  const int64_t level = neighbour.Kept<Init>().playerlevel();
  EXPECT_THROW(Server.AllPlayers().Attempt([&] {
    neighbour.Kept<Init>().set_playerlevel(99);
    Server.AllPlayers().Kept<MyInfoResponse>().set_wincount(1);
    BuyGoodsResponse reply;
    giver.Pay({ItemType, 2001, 1}, reply);
  }),
               Refusal);
  EXPECT_EQ(neighbour.Kept<Init>().playerlevel(), level);
  EXPECT_EQ(Server.AllPlayers().Kept<MyInfoResponse>().wincount(), 0);
}

TEST_F(SampleServerTest, AnswersAreKnownForAsLongAsTheGameMayAsk) {
  Player& player = Server.AllPlayers().Add("phone");
  ::Response answer;
  for (int seqId = 1; seqId <= 1000; ++seqId) {
    answer.set_seqid(seqId);
    player.RememberAnswer(answer);
  }
  engine::Clock::AdvanceForTest(200);
  player.RememberAnswer(answer);
  EXPECT_TRUE(player.FindAnswer(1));
  engine::Clock::AdvanceForTest(60);
  player.RememberAnswer(answer);
  EXPECT_FALSE(player.FindAnswer(1));
  EXPECT_TRUE(player.FindAnswer(1000));
}

}  // namespace

}  // namespace server
