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

using Question = HttpServer::Question;
using Reply = HttpServer::Answer;

// Text that is no number counts as 0.
double Number(const Question& question, const char* name) {
  return engine::ParseNumber<double>(question.Field(name), 0.0);
}

Reply Success(const Json& data) {
  return {.Body = Json::NewObject({{"code", "SUCCESS"}, {"responseData", data}}).Write()};
}

// Like Success, it leaves the status alone: the game learns from the code in the body whether it
// worked.
Reply Failure() {
  return {.Body = Json::NewObject({{"code", "FAIL"}, {"errorCode", "1"}}).Write()};
}

Json ConnectInfo(int port) {
  return Json::NewList({Json::NewObject({{"ip", "127.0.0.1"}, {"ports", std::vector{port}}})});
}

Player* FindPlayer(Players& players, const std::string& aid) {
  // An aid that is no number is looked up as 0. Callers have to expect nullptr.
  return players.Find(engine::ParseNumber<int64_t>(aid, 0));
}

// It leads to the player. "" when the game server has made no such order.
std::string OrderNumber(Players& players, const std::string& aid, const Question& question) {
  // The player must exist, hold the token of his latest sign-in, and have the order in his list.
  // The result joins both numbers, "10001-7" for order 7 of player 10001, and DeliverOrder takes
  // them apart again.
  Player* player = FindPlayer(players, aid);
  std::string order = question.Field("orderkey");
  bool isKnown = player && player->HasToken(question.Field("token")) && player->Orders.contains(order);
  return isKnown ? aid + "-" + order : "";
}

// The key of who is signed in with a network, the same on every device. "" for others, who are known by
// theirs.
std::string SignInOf(const Question& question) {
  const std::string token = question.Field("token");
  // FindByKey compares one key with device ids and sign-ins alike, so the prefix keeps the two
  // kinds apart. The hash keeps the token itself out of the save file.
  return token.empty() ? "" : "sign-in " + engine::Sha1(token);
}

// Whoever signs in for the first time takes along what was begun on his device, unless somebody else has
// linked it.
Player* FindAccount(Players& players, const std::string& device, const std::string& signIn) {
  // The sign-in goes first, so that a linked player is found on whatever device he uses. An empty
  // one finds nobody and leaves it to the device.
  if (Player* linked = players.FindByKey(signIn)) return linked;
  Player* begun = players.FindByKey(device);
  // Without a sign-in, the device is enough, even if its player is linked. With one, the player on
  // the device must still be unlinked; otherwise the result is nullptr, and SignIn adds a new
  // player.
  const bool isHis = begun && (signIn.empty() || begun->SignIn.empty());
  return isHis ? begun : nullptr;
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

// --- Before the game begins ---

Reply TellVersion(SampleServer& server, const Question& question) {
  // The big version is handed back as the game sent it. The small one comes from a fresh look at
  // the package folder, so changed bundles count without a restart.
  return Success(Json::NewObject({{"BIG_VERSION", question.Field("bigversion")},
                                  {"SMALL_VERSION", PublishedResources().Version()},
                                  {"PACKAGE_URL", ""},
                                  {"CDN_LIST", server.PublisherAddress()}}));
}

Reply TellMaintenance(SampleServer& server, const Question&) {
  // A text here, while TellGameState gives the same thing as a number. Both take an empty
  // Maintenance as open.
  const char* type = server.Maintenance.empty() ? "0" : "1";
  return {.Body = Json::NewObject({{"type", type}, {"content", server.Maintenance}}).Write()};
}

Reply TellGameState(SampleServer& server, const Question&) {
  const int state = server.Maintenance.empty() ? 0 : 1;
  return Success(Json::NewObject({{"state", state}, {"content", server.Maintenance}}));
}

Reply ListServers(SampleServer& server, const Question& question) {
  Json only = Json::NewObject({{"serverId", SampleServer::ServerId},
                               {"name", SampleServer::Zone},
                               {"zone", SampleServer::Zone},
                               {"isRecommend", 1}});
  // An unknown aid still gets the server, only without the userInfo.
  if (Player* player = FindPlayer(server.AllPlayers(), question.Field("aid")))
    only.Set("userInfo", UserInfo(*player));
  return {.Body = Json::NewObject(
                      {{"connectInfo", ConnectInfo(server.Port())}, {"serverList", Json::NewList({only})}})
                      .Write()};
}

// --- Accounts ---

Reply GreetDevice(SampleServer&, const Question& question) {
  return Success(Json::NewObject({{"deviceId", question.Field("deviceid")}}));
}

Reply SignIn(SampleServer& server, const Question& question) {
  Players& players = server.AllPlayers();
  const std::string device = question.Field("deviceid"), signIn = SignInOf(question);
  Player* known = FindAccount(players, device, signIn);
  // Only here does an HTTP question add a player. The pointer is kept, since isNew below depends
  // on it.
  Player& player = known ? *known : players.Add(device);
  // Links a new player, or one begun on this device without a sign-in. An existing link is left as
  // it is.
  if (player.SignIn.empty()) player.SignIn = signIn;
  // Ends the token that was given before, on whatever device, and forgets the answers that
  // belonged to it.
  const std::string token = player.NewToken();
  // A sign-in means that the game has started anew: it won't ask for the rewards of its last battle any
  // more, so the player gets them now. A mere reconnect keeps them waiting.
  ::BattleAcceptRewardResponse unseen;
  player.TakePromised(unseen);
  // Once, after the link, the token and the rewards, so that the file gets them together.
  players.Save();
  return Success(Json::NewObject({{"aid", player.Aid()},
                                  {"uid", player.Kept<::Init>().uid()},
                                  {"deviceId", device},
                                  {"isNew", known ? 0 : 1},
                                  {"token", token},
                                  {"serverInfo", Json::NewObject({{"zone", SampleServer::Zone},
                                                                  {"name", SampleServer::Zone},
                                                                  {"id", SampleServer::ServerId},
                                                                  {"state", 0}})},
                                  {"connectInfo", ConnectInfo(server.Port())}}));
}

Reply LinkAccount(SampleServer& server, const Question& question) {
  Players& players = server.AllPlayers();
  const std::string signIn = SignInOf(question), token = question.Field("logintoken");
  Player* player = FindPlayer(players, question.Field("aid"));
  // The login token proves that the aid belongs to whoever asks; without a network token there is
  // nothing to link.
  if (!player || signIn.empty() || !player->HasToken(token)) return Failure();
  // The game asks again when it has lost the answer. The token still counts, so that it isn't signed out.
  if (Player* owner = players.FindByKey(signIn); owner && owner != player) return Failure();
  // Replaces an earlier link, whose sign-in then no longer leads to this player. Asked a second
  // time, it writes the same key again and succeeds as before.
  player->SignIn = signIn;
  players.Save();
  return Success(Json::NewObject({{"accounttype", "firebase"}, {"token", token}}));
}

Reply ChangeAccount(SampleServer& server, const Question& question) {
  // Looks by sign-in only, never by device, and adds nobody: a question without a token has the
  // key "", which finds no player.
  Player* player = server.AllPlayers().FindByKey(SignInOf(question));
  if (!player) return Failure();
  // The device that played this account before holds an outdated token from now on.
  const std::string token = player->NewToken();
  server.AllPlayers().Save();
  const Json place = Json::NewObject({{"zone", SampleServer::Zone},
                                      {"name", SampleServer::Zone},
                                      {"serverId", SampleServer::ServerId},
                                      {"state", 0},
                                      {"userInfo", UserInfo(*player).Write()}});
  // The place, and the user info within it, go as JSON written into a text, not as nested objects.
  return Success(Json::NewObject(
      {{"aid", player->Aid()}, {"uid", player->Uid()}, {"token", token}, {"serverInfo", place.Write()}}));
}

Reply GiveToken(SampleServer& server, const Question& question) {
  Player* player = FindPlayer(server.AllPlayers(), question.Field("aid"));
  if (!player) return {.Status = 404};
  const std::string token = player->NewToken();
  server.AllPlayers().Save();
  // The bare token, without the JSON around it that the other addresses use. It replaces the
  // player's former one, as a sign-in does.
  return {.Body = token};
}

// --- Purchases ---

Reply CreateOrder(SampleServer& server, const Question& question) {
  // Differs from CreateOrderForStore in the field that holds the aid and in the form of the reply;
  // the order number is made alike.
  const std::string order = OrderNumber(server.AllPlayers(), question.Field("aid"), question);
  return order.empty() ? Failure() : Success(Json::NewObject({{"orderNo", order}}));
}

Reply CreateOrderForStore(SampleServer& server, const Question& question) {
  const std::string order = OrderNumber(server.AllPlayers(), question.Field("account"), question);
  // Here 0 means success. A refused order has result 1 and an empty number.
  return {.Body = Json::NewObject({{"result", order.empty() ? 1 : 0}, {"orderNo", order}}).Write()};
}

// A real one looks at the receipt, and at the store's signature.
Reply DeliverOrder(SampleServer& server, const Question& question) {
  const std::string order = question.Field("orderId");
  // Splits at the first dash: "10001-7" gives player 10001 and order "7". Further dashes stay in
  // the order. Without any dash, npos + 1 wraps to 0, and both parts are the whole text.
  const size_t end = order.find('-');
  Player* player = FindPlayer(server.AllPlayers(), order.substr(0, end));
  if (!player || !player->Deliver(order.substr(end + 1))) return Failure();
  // Saved before the pushes go out, so that a server killed in between already has the purchase on
  // file.
  server.AllPlayers().Save();
  server.SendPushes();
  return Success(Json::NewObject());
}

// --- For developers ---

Reply GrantWish(SampleServer& server, const Question& question) {
  Player* player = FindPlayer(server.AllPlayers(), question.Field("aid"));
  if (!player) return {.Status = 404};
  Grant(*player, question.Field("type"), question.Field("param"));
  server.AllPlayers().Save();
  // This question comes from outside the game's own commands, so no answer to a command is due
  // that would take the pushes along.
  server.SendPushes();
  return {};
}

Reply BeginFaults(SampleServer& server, const Question& question) {
  // Filled by position, so the order must match the fields of Misbehave. Each call replaces them
  // all: what the address leaves out goes back to 0, and a bare /faults clears everything.
  server.Misbehave = {Number(question, "delay"), Number(question, "cut"),    Number(question, "repeat"),
                      Number(question, "drop"),  Number(question, "refuse"), question.Field("only")};
  return {};
}

Reply BeginMaintenance(SampleServer& server, const Question& question) {
  // An empty text ends the maintenance, since TellMaintenance and TellGameState only look at
  // whether there is one.
  server.Maintenance = question.Field("text");
  return {};
}

Reply RestartServer(SampleServer& server, const Question& question) {
  server.Restart(Number(question, "seconds"));
  return {};
}

// --- Pages and logs ---

Reply ShowPage(SampleServer&, const Question& question) {
  // The path begins with a slash and becomes part of the file name. Only the exact paths listed in
  // Addresses get here, so a new page needs its own entry there.
  return {.Body = engine::Files::Read("sample/server/pages" + question.Path)};
}

Reply Ignore(SampleServer&, const Question&) {
  // An empty answer instead of the 404 that an address without an entry gets.
  return {};
}

// Looked up by the whole path, not by its beginning. Some functions serve two addresses:
// DeliverOrder for two stores, ShowPage for two pages.
const std::map<std::string, Reply (*)(SampleServer& server, const Question& question)> Addresses = {
    {"/parameter/info", &TellVersion},
    {"/server/state", &TellMaintenance},
    {"/game/state", &TellGameState},
    {"/get/serverlist", &ListServers},
    {"/account/init", &GreetDevice},
    {"/account/login", &SignIn},
    {"/binding", &LinkAccount},
    {"/replaceAccount", &ChangeAccount},
    {"/test/getToken", &GiveToken},
    {"/order/create", &CreateOrder},
    {"/createOrder", &CreateOrderForStore},
    {"/google/order", &DeliverOrder},
    {"/huawei", &DeliverOrder},
    {"/ss/message", &GrantWish},
    {"/faults", &BeginFaults},
    {"/maintenance", &BeginMaintenance},
    {"/restart", &RestartServer},
    {"/privacy.html", &ShowPage},
    {"/service.html", &ShowPage},
    {"/log/login", &Ignore},
    {"/log/cdn", &Ignore},
    {"/client/log", &Ignore}};

}  // namespace

HttpServer::Answer SampleServer::OnQuestion(const HttpServer::Question& question) {
  // These paths contain versions and bundle names, so they can't stand in the table and are
  // recognized by their beginning. The folder is looked through anew for each of them.
  if (question.Path.starts_with("/cdn/")) {
    const std::optional<std::string> file = PublishedResources().Find(question.Path);
    return file ? Reply{.Body = *file} : Reply{.Status = 404};
  }
  const auto address = Addresses.find(question.Path);
  return address == Addresses.end() ? Reply{.Status = 404} : address->second(*this, question);
}

}  // namespace server
