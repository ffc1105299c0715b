// The HTTP addresses of the publisher, and three to make the server misbehave:
//   curl 'http://127.0.0.1:8180/faults?delay=0.5&cut=0.1&only=shop.buyGoods'
//   curl 'http://127.0.0.1:8180/restart?seconds=5'
//   curl 'http://127.0.0.1:8180/maintenance?text=Back%20at%20noon'
#include "battle.pb.h"
#include "engine/core/Format.h"
#include "engine/core/Hash.h"
#include "engine/io/Files.h"
#include "init.pb.h"
#include "server/DeveloperWish.h"
#include "server/PublishedResources.h"
#include "server/SampleServer.h"

namespace server {

using engine::HttpServer;
using engine::Json;

namespace {

double Number(const HttpServer::Question& question, const char* name) {
  return engine::ParseNumber<double>(question.Field(name), 0.0);
}

std::string Success(const Json& data) {
  return Json::NewObject({{"code", "SUCCESS"}, {"responseData", data}}).Write();
}

HttpServer::Answer Failure() {
  return {.Body = Json::NewObject({{"code", "FAIL"}, {"errorCode", "1"}}).Write()};
}

Json ConnectInfo(int port) {
  return Json::NewList({Json::NewObject({{"ip", "127.0.0.1"}, {"ports", std::vector{port}}})});
}

Player* FindPlayer(Players& players, const std::string& aid) {
  return players.Find(engine::ParseNumber<int64_t>(aid, 0));
}

// It leads to the player. "" when the game server has made no such order.
std::string OrderNumber(Players& players, const std::string& aid, const HttpServer::Question& question) {
  Player* player = FindPlayer(players, aid);
  std::string order = question.Field("orderkey");
  bool isKnown = player && player->HasToken(question.Field("token")) && player->Orders.contains(order);
  return isKnown ? aid + "-" + order : "";
}

// The key of a linked account, which is the same on every device. Players without one are known by their
// device.
std::string SignInOf(const HttpServer::Question& question) {
  return "sign-in " + engine::Sha1(question.Field("token"));
}

Json UserInfo(Player& player) {
  const auto& state = player.Kept<::Init>();
  return Json::NewList({Json::NewObject({{"uid", state.uid()},
                                         {"playerName", state.name()},
                                         {"playerLevel", state.playerlevel()},
                                         {"vipLevel", 0},
                                         {"icon", state.icon()},
                                         {"isLastLoginUser", 1},
                                         {"avatarBox", state.avatarframeid()}})});
}

}  // namespace

HttpServer::Answer SampleServer::OnQuestion(const HttpServer::Question& question) {
  const std::string& path = question.Path;
  if (path == "/parameter/info")
    return {.Body = Success(Json::NewObject({{"BIG_VERSION", question.Field("bigversion")},
                                             {"SMALL_VERSION", PublishedResources().Version()},
                                             {"PACKAGE_URL", ""},
                                             {"CDN_LIST", PublisherAddress()}}))};
  if (path == "/server/state")
    return {
        .Body =
            Json::NewObject({{"type", Maintenance.empty() ? "0" : "1"}, {"content", Maintenance}}).Write()};
  if (path.starts_with("/cdn/")) {
    std::optional<std::string> file = PublishedResources().Find(path);
    return file ? HttpServer::Answer{.Body = *file} : HttpServer::Answer{.Status = 404};
  }
  if (path == "/account/init") {
    std::string device = question.Field("deviceid");
    return {.Body = Success(Json::NewObject({{"deviceId", device}}))};
  }
  if (path == "/account/login") {
    std::string device = question.Field("deviceid");
    Player* known = m_Players.FindByDevice(SignInOf(question));
    if (!known) known = m_Players.FindByDevice(device);
    Player& player = known ? *known : m_Players.Add(device);
    std::string token = player.NewToken();
    // A sign-in means that the game has started anew: it won't ask for the rewards of its last battle any
    // more, so the player gets them now. A mere reconnect keeps them waiting.
    ::BattleAcceptRewardResponse unseen;
    player.TakePromised(unseen);
    // The price of a battle that was left open is not paid back then.
    player.Kept<::BattleStartResponse>().clear_costlist();
    m_Players.Save();
    return {.Body = Success(Json::NewObject(
                {{"aid", player.Aid()},
                 {"uid", player.Kept<::Init>().uid()},
                 {"deviceId", device},
                 {"isNew", known ? 0 : 1},
                 {"token", token},
                 {"serverInfo",
                  Json::NewObject({{"zone", Zone}, {"name", Zone}, {"id", ServerId}, {"state", 0}})},
                 {"connectInfo", ConnectInfo(m_Port)}}))};
  }
  if (path == "/binding") {
    const std::string signIn = SignInOf(question);
    Player* player = FindPlayer(m_Players, question.Field("aid"));
    if (!player || question.Field("token").empty() || m_Players.FindByDevice(signIn)) return Failure();
    player->DeviceId = signIn;
    std::string token = player->NewToken();
    m_Players.Save();
    return {.Body = Success(Json::NewObject({{"accounttype", "firebase"}, {"token", token}}))};
  }
  if (path == "/replaceAccount") {
    Player* player = m_Players.FindByDevice(SignInOf(question));
    if (!player) return Failure();
    std::string token = player->NewToken();
    m_Players.Save();
    Json server = Json::NewObject({{"zone", Zone}, {"name", Zone}, {"serverId", ServerId}, {"state", 0}});
    return {.Body = Success(Json::NewObject({{"aid", player->Aid()},
                                             {"uid", player->Uid()},
                                             {"token", token},
                                             {"serverInfo", server.Write()}}))};
  }
  if (path == "/test/getToken") {
    Player* player = FindPlayer(m_Players, question.Field("aid"));
    if (!player) return {.Status = 404};
    std::string token = player->NewToken();
    m_Players.Save();
    return {.Body = token};
  }
  if (path == "/game/state")
    return {.Body =
                Success(Json::NewObject({{"state", Maintenance.empty() ? 0 : 1}, {"content", Maintenance}}))};
  if (path == "/get/serverlist") {
    Json server =
        Json::NewObject({{"serverId", ServerId}, {"name", Zone}, {"zone", Zone}, {"isRecommend", 1}});
    if (Player* player = FindPlayer(m_Players, question.Field("aid")))
      server.Set("userInfo", UserInfo(*player));
    return {.Body = Json::NewObject(
                        {{"connectInfo", ConnectInfo(m_Port)}, {"serverList", Json::NewList({server})}})
                        .Write()};
  }
  if (path == "/order/create") {
    std::string order = OrderNumber(m_Players, question.Field("aid"), question);
    return order.empty() ? Failure()
                         : HttpServer::Answer{.Body = Success(Json::NewObject({{"orderNo", order}}))};
  }
  if (path == "/createOrder") {
    std::string order = OrderNumber(m_Players, question.Field("account"), question);
    return {.Body = Json::NewObject({{"result", order.empty() ? 1 : 0}, {"orderNo", order}}).Write()};
  }
  if (path == "/google/order" || path == "/huawei") {
    // A real one looks at the receipt, and at the store's signature.
    std::string order = question.Field("orderId");
    size_t end = order.find('-');
    Player* player = FindPlayer(m_Players, order.substr(0, end));
    if (!player || !player->Deliver(order.substr(end + 1))) return Failure();
    m_Players.Save();
    SendPushes();
    return {.Body = Success(Json::NewObject())};
  }
  if (path == "/ss/message") {
    Player* player = FindPlayer(m_Players, question.Field("aid"));
    if (!player) return {.Status = 404};
    Grant(*player, question.Field("type"), question.Field("param"));
    m_Players.Save();
    SendPushes();
    return {};
  }
  if (path == "/privacy.html" || path == "/service.html")
    return {.Body = engine::Files::Read("sample/server/pages" + path)};
  if (path == "/log/login" || path == "/log/cdn" || path == "/client/log") return {};
  if (path == "/faults") {
    Misbehave = {Number(question, "delay"), Number(question, "cut"),    Number(question, "repeat"),
                 Number(question, "drop"),  Number(question, "refuse"), question.Field("only")};
    return {};
  }
  if (path == "/maintenance") {
    Maintenance = question.Field("text");
    return {};
  }
  if (path == "/restart") {
    Restart(Number(question, "seconds"));
    return {};
  }
  return {.Status = 404};
}

}  // namespace server
