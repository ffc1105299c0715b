/*
 * Registers the device at the publisher's service, logs its player in and moves him between
 * accounts. All of this works on one shared Client, whose device, account type and numbers are
 * kept in the preferences. Init comes before Login, because the login form sends the device's
 * number that Init obtains. Login and the account changes first ask for a sign-in, then post a
 * form, and pass the checked data to a Take function, which updates the user and saves. Failures
 * end as a warning in the log, and callers see them in Inited, LoginError or Change.
 */
#include "platform/TessilSDKClient.h"

#include "engine/core/Hash.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/device/services/NativeObjects.h"
#include "engine/device/services/StoreBilling.h"
#include "engine/io/Preferences.h"
#include "foundation/LoggerHelper.h"
#include "model/DataManager.h"
#include "net/WWWLoader.h"
#include "platform/AppEventLogTraceManager.h"
#include "platform/FireBaseUtils.h"
#include "platform/PublisherReply.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"
#include "ui/LoadingManager.h"

namespace game {

using engine::Json;
using engine::Preferences;
using engine::Routine;
using engine::SignIn;

namespace {

constexpr const char* CachedAccountKey = "_Cached_AccountData_";
constexpr const char* Anonymous = "Anonymous";
constexpr const char* SignedIn = "firebase";
constexpr float AnswerSeconds = 10;

struct Client {
  bool IsInited = false;
  UserData User;
  std::string LoginError;
  Json Products;

  // "device|type|account|user"; what is not known yet is missing.
  Client() {
    std::vector<std::string> known = engine::Split(Preferences::Text(CachedAccountKey), "|");
    std::erase(known, "");
    // An empty text leaves four empty parts, so the indexing below stays in range and AccountType
    // keeps its default.
    known.resize(4);
    User.DeviceId = known[0];
    if (!known[1].empty()) User.AccountType = known[1];
    User.AccountId = known[2];
    User.Uid = known[3];
  }
  void Save() const {
    std::string known = User.DeviceId + "|" + User.AccountType;
    // Account and user are stored together or not at all: a device without an account is saved as
    // "device|Anonymous".
    if (!User.AccountId.empty()) known += "|" + User.AccountId + "|" + User.Uid;
    Preferences::Set(CachedAccountKey, known);
    Preferences::Save();
  }
};
engine::Static<Client> client;

engine::HttpForm DeviceForm(const std::string& deviceId) {
  const auto& settings = TessilSDKDefinition::Settings();
  return {
      {"appid", std::to_string(settings.AppId)}, {"devicetype", settings.DeviceType}, {"deviceid", deviceId}};
}

// The token is empty when the player is not signed in.
Routine AskForIdentity(SignIn::Provider provider, FireBaseUtils::Earlier earlier, std::string* identity) {
  // Shared with the callback, which may outlive this routine. The optional stays empty until there
  // is an answer; an empty text is an answer too and ends the wait. The loop has no time limit, so
  // it relies on the callback being called.
  auto token = std::make_shared<std::optional<std::string>>();
  FireBaseUtils::LoginFirebase(provider, earlier,
                               {engine::Nobody, [token](const std::string& text) { *token = text; }});
  while (!*token) co_await engine::NextFrame();
  *identity = **token;
}

// Of the phone, as advertisers know it. None where there is no such thing, or its owner keeps it to himself.
std::optional<std::string> FindAdvertisingId() {
  try {
    auto& native = engine::NativeObjects::Get();
    // std::get throws when the result holds another type, so that case ends in the catch as well.
    return std::get<std::string>(native.Call("com.corvale.sdk.CorvaleGame", "getAaid"));
  } catch (const std::exception&) {
    return {};
  }
}

engine::HttpForm LoginForm(const std::string& identity) {
  engine::HttpForm form = DeviceForm(client->User.DeviceId);
  const std::string& type = client->User.AccountType;
  std::optional<SignIn::User> user = type == SignedIn ? SignIn::Get().CurrentUser() : std::nullopt;
  form.insert(form.end(), {{"accounttype", type},
                           {"token", identity},
                           {"email", user                ? FireBaseUtils::NameOf(*user)
                                     : type == Anonymous ? type
                                                         : "???"},
                           {"nickname", user ? user->DisplayName : ""},
                           {"providers", user ? SignedIn : ""},
                           {"bigversion", TessilSDKDefinition::Settings().LocalBigVersion}});
  // Without an id the field is left out, not sent empty.
  if (auto advertisingId = FindAdvertisingId()) form.emplace_back("aaid", *advertisingId);
  return form;
}

void TakeLogin(const Json& data) {
  // Works on a copy that replaces the user at the end, so data that throws halfway leaves him as
  // he was.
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
  // Players belong to one account on one server. After a switch to account 56 on server 3, a login
  // that answers 56 and 3 keeps them; another account or server drops them. This has to be
  // compared before the copy is stored.
  const bool isElsewhere = user.AccountId != client->User.AccountId || user.ServerId != client->User.ServerId;
  if (isElsewhere) user.Players.clear();
  client->User = user;
  client->Save();
}

}  // namespace

bool TessilSDKClient::Inited() {
  return client->IsInited;
}

Json TessilSDKClient::Products() {
  return client->Products;
}

const UserData& TessilSDKClient::GetUserData() {
  return client->User;
}

const std::string& TessilSDKClient::LoginError() {
  return client->LoginError;
}

Routine TessilSDKClient::Init() {
  // The flag stays false after a failure, so a later call tries again.
  if (client->IsInited) co_return;
  UserData& user = client->User;
  bool isNew = user.DeviceId.empty();
  // A new device proposes a number of its own. It is not stored here: if the request fails, the
  // next attempt proposes another.
  engine::HttpForm form = DeviceForm(isNew ? engine::Md5(engine::NewUuid()) : user.DeviceId);
  form.emplace_back("newdevice", isNew ? "1" : "0");
  auto answer =
      WWWLoader::FetchPost(TessilSDKDefinition::Settings().Host + "/account/init?", form, AnswerSeconds);
  co_await answer;
  try {
    Json data = ReadPublisherData(*answer);
    // A device with a signed-in player keeps its stored number, whatever the answer names.
    if (isNew || user.AccountType == Anonymous) {
      user.DeviceId = data.Text("deviceId");
      client->Save();
    }
    // Set before the products and the billing, so an exception from those still leaves the device
    // registered.
    client->IsInited = true;
    client->Products = data["pay"];
    engine::StoreBilling::Get().Start(data.Text("base64publickey"), data.Text("pay"));
  } catch (const engine::Exception& failure) {
    LoggerHelper::Warning("Init SDK Failed. ErrorCode:" + failure.Message());
  }
}

Routine TessilSDKClient::Login() {
  // Cleared first, or what an earlier login left would pass for the result of this one.
  client->User.Token.clear();
  client->LoginError.clear();
  std::string identity;
  co_await AskForIdentity(SignIn::Provider::PlayGames, FireBaseUtils::Earlier::Stays, &identity);
  std::string& type = client->User.AccountType;
  // Without a sign-in the device speaks for the player.
  if (identity.empty()) type = Anonymous;
  // Only "Anonymous" is replaced: a different type that a bind has brought stays. As type refers
  // to the shared user, LoginForm below sees the choice made here.
  if (!identity.empty() && type == Anonymous) type = SignedIn;
  auto answer = WWWLoader::FetchPost(TessilSDKDefinition::Settings().AccountHost + "/account/login?",
                                     LoginForm(identity), AnswerSeconds);
  co_await answer;
  try {
    const Json data = ReadPublisherData(*answer);
    // Who is signed in, but can't show it now, would take an older account of his device for his own, or an
    // empty one.
    const bool isKnown = std::to_string(data.Long("aid")) == client->User.AccountId;
    // Thrown before TakeLogin: if account 12 is known and the answer brings 56, the user keeps
    // number 12, nothing is saved and the token stays empty.
    if (identity.empty() && SignIn::Get().CurrentUser() && !isKnown)
      throw engine::InvalidOperation("the sign-in has no token, and the device has another account");
    TakeLogin(data);
    AppEventLogTraceManager::LogCompleteRegistrationEvent(TessilSDKDefinition::Settings().DeviceType);
  } catch (const engine::Exception& failure) {
    LoggerHelper::Warning("SDK Login Failed. ErrorCode:" + failure.Message());
    // Only a refusal carries a reason of the service. After a timeout or an unreadable answer
    // LoginError stays empty.
    if (dynamic_cast<const PublisherRefusal*>(&failure)) client->LoginError = failure.Message();
  }
}

// --- Other accounts ---

namespace {

void TakeSwitch(const Json& data) {
  UserData user = client->User;
  user.AccountType = SignedIn;
  user.AccountId = std::to_string(data.Long("aid"));
  user.Uid = std::to_string(data.Long("uid"));
  user.Token = data.Text("token", user.Token);
  user.New = false;
  // Here serverInfo is a text that holds JSON, and userInfo is another text inside it; a login
  // brings serverInfo as an object. The server's number is called "serverId" here and "id" there.
  Json server = Json::Parse(data.Text("serverInfo"));
  user.ServerId = server.Int("serverId", -1);
  user.ServerName = server.Text("name");
  user.Zone = server.Text("zone");
  const std::string players = server.Text("userInfo");
  user.Players = PlayerDataForServer::ReadAll(players.empty() ? Json() : Json::Parse(players));
  // Stored only after both inner texts are parsed: if one throws, the user is unchanged and
  // ChangeAccount reports Failed.
  client->User = user;
  client->Save();
}

// The account and user numbers stay, since the same account merely gets another type and token.
void TakeBind(const Json& data) {
  client->User.AccountType = data.Text("accounttype", SignedIn);
  client->User.Token = data.Text("token");
  client->User.New = false;
  client->Save();
  // A reconnect and purchases need the new token.
  if (const AccountInstance* current = AccountManager::CurrentAccount()) {
    // Changed as a copy and set back, so the other fields, such as LastServerId, survive.
    AccountInstance account = *current;
    account.AccountType = client->User.AccountType;
    account.Token = client->User.Token;
    AccountManager::SetCurrentAccount(account);
  }
}

// Signs in with another account and tells the service. If that fails, the former sign-in counts again: the
// next start would otherwise take the account of the new one.
Routine ChangeAccount(SignIn::Provider provider, std::string path, engine::HttpForm form,
                      void (*take)(const Json& data), TessilSDKClient::Change* change) {
  using enum TessilSDKClient::Change;
  *change = Failed;
  Loading wait(LoadingType::SDK_PROGRESS);
  // Read before the new sign-in, which may replace the current user.
  std::optional<SignIn::User> former = SignIn::Get().CurrentUser();
  std::string identity;
  co_await AskForIdentity(provider, FireBaseUtils::Earlier::IsAskedAnew, &identity);
  if (!identity.empty()) {
    form.insert(form.end(), {{"accounttype", SignedIn}, {"token", identity}});
    auto answer =
        WWWLoader::FetchPost(TessilSDKDefinition::Settings().AccountHost + path, form, AnswerSeconds);
    co_await answer;
    try {
      // Done is set after take has returned: if that throws, the change counts as Failed and the
      // former sign-in comes back.
      take(ReadPublisherData(*answer));
      *change = Done;
    } catch (const engine::Exception& failure) {
      // Failures other than a refusal, such as a lost connection, stay Failed.
      if (dynamic_cast<const PublisherRefusal*>(&failure)) *change = Refused;
      LoggerHelper::Warning("The account stays as it is: " + failure.Message());
    }
  }
  // Also reached when the player gave no identity, as the result is still Failed then.
  if (*change != Done) SignIn::Get().SetUser(former);
}

}  // namespace

// The routine writes to change until it ends, so the caller's variable has to live that long.
Routine TessilSDKClient::SwitchAccount(SignIn::Provider provider, Change* change) {
  return ChangeAccount(provider, "/replaceAccount?", {}, &TakeSwitch, change);
}

Routine TessilSDKClient::BindAccount(SignIn::Provider provider, Change* change) {
  // The login's token proves that the account is his: others may know its number.
  const engine::HttpForm form = {{"aid", client->User.AccountId}, {"logintoken", client->User.Token}};
  // ChangeAccount takes the form by value, because the routine goes on after this local is gone.
  return ChangeAccount(provider, "/binding?", form, &TakeBind, change);
}

}  // namespace game
