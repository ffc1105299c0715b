#include "platform/TessilSDKClient.h"

#include "engine/core/Hash.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "foundation/LoggerHelper.h"
#include "model/DataManager.h"
#include "net/WWWLoader.h"
#include "platform/TessilSDKDefinition.h"

namespace game {

using engine::Json;
using engine::Preferences;
using engine::Routine;

namespace {

constexpr const char* CachedAccountKey = "_Cached_AccountData_";
constexpr float AnswerSeconds = 10;

struct Client {
  bool IsInited = false;
  UserData User;
  std::string LoginError;

  // "device|type|account|user"; what is not known yet is missing.
  Client() {
    std::vector<std::string> known = engine::Split(Preferences::Text(CachedAccountKey), "|");
    std::erase(known, "");
    known.resize(4);
    User.DeviceId = known[0];
    if (!known[1].empty()) User.AccountType = known[1];
    User.AccountId = known[2];
    User.Uid = known[3];
  }
  void Save() const {
    std::string known = User.DeviceId + "|" + User.AccountType;
    if (!User.AccountId.empty()) known += "|" + User.AccountId + "|" + User.Uid;
    Preferences::Set(CachedAccountKey, known);
    Preferences::Save();
  }
};
engine::Static<Client> client;

// Refused by the service, with its reason.
struct LoginRefused : engine::Exception {
  using Exception::Exception;
};

engine::HttpForm DeviceForm(const std::string& deviceId) {
  const auto& settings = TessilSDKDefinition::Settings();
  return {
      {"appid", std::to_string(settings.AppId)}, {"devicetype", settings.DeviceType}, {"deviceid", deviceId}};
}

Json ReadReply(const WWWAnswer& answer) {
  if (!answer.Error().empty()) throw engine::InputOutputError(answer.Error());
  Json reply = Json::Parse(answer.Body());
  std::string code = reply.Text("code");
  if (code == "FAIL") throw LoginRefused(reply.Text("errorCode"));
  if (code != "SUCCESS" || !reply["responseData"].IsObject())
    throw engine::JsonError("the answer makes no sense, code " + code);
  return reply["responseData"];
}

void TakeLogin(const Json& data) {
  UserData user = client->User;
  user.AccountId = std::to_string(data.Long("aid"));
  user.Uid = std::to_string(data.Long("uid"));
  user.DeviceId = data.Text("deviceId");
  user.New = data.Int("isNew") == 1;
  user.Token = data.Text("token");
  Json server = data.StrictObject("serverInfo");
  user.ServerId = server.Int("id", -1);
  user.ServerName = server.Text("name");
  user.Zone = server.Text("zone");
  for (const Json& endpoint : data["connectInfo"])
    DataManager::Instance()->CacheServerConnectInfo(endpoint.Text("ip"), endpoint.Ints("ports"));
  client->User = user;
  client->Save();
}

}  // namespace

bool TessilSDKClient::Inited() {
  return client->IsInited;
}

const UserData& TessilSDKClient::GetUserData() {
  return client->User;
}

const std::string& TessilSDKClient::LoginError() {
  return client->LoginError;
}

Routine TessilSDKClient::Init() {
  if (client->IsInited) co_return;
  UserData& user = client->User;
  bool isNew = user.DeviceId.empty();
  engine::HttpForm form = DeviceForm(isNew ? engine::Md5(engine::NewUuid()) : user.DeviceId);
  form.emplace_back("newdevice", isNew ? "1" : "0");
  auto answer =
      WWWLoader::FetchPost(TessilSDKDefinition::Settings().Host + "/account/init?", form, AnswerSeconds);
  co_await answer;
  try {
    Json data = ReadReply(*answer);
    if (isNew || user.AccountType == "Anonymous") {
      user.DeviceId = data.Text("deviceId");
      client->Save();
    }
    client->IsInited = true;
  } catch (const engine::Exception& failure) {
    LoggerHelper::Warning("Init SDK Failed. ErrorCode:" + failure.Message());
  }
}

Routine TessilSDKClient::Login() {
  client->User.Token.clear();
  client->LoginError.clear();
  // There is no sign-in service that could tell who it is: the device speaks for him.
  client->User.AccountType = "Anonymous";
  engine::HttpForm form = DeviceForm(client->User.DeviceId);
  form.insert(form.end(), {{"accounttype", client->User.AccountType},
                           {"token", ""},
                           {"email", client->User.AccountType},
                           {"nickname", ""},
                           {"providers", ""},
                           {"bigversion", TessilSDKDefinition::Settings().LocalBigVersion}});
  auto answer = WWWLoader::FetchPost(TessilSDKDefinition::Settings().AccountHost + "/account/login?", form,
                                     AnswerSeconds);
  co_await answer;
  try {
    TakeLogin(ReadReply(*answer));
  } catch (const engine::Exception& failure) {
    LoggerHelper::Warning("SDK Login Failed. ErrorCode:" + failure.Message());
    if (dynamic_cast<const LoginRefused*>(&failure)) client->LoginError = failure.Message();
  }
}

}  // namespace game
