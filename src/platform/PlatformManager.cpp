/*
 * Chooses the store from the configuration and passes purchases, prices and deliveries on to it.
 * InitConfig finds the row in the table of channels, makes its platform and fills the publisher's
 * settings, from which the addresses in PlatformBase are later built. The chosen platform is
 * shared state: CurPlatform reads it, SetCurPlatform replaces it and ties it to the store's
 * deliveries. UpdateServerData fetches the list of servers and hands it to the DataManager.
 */
#include "platform/PlatformManager.h"

#include <cmath>

#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/io/Json.h"
#include "foundation/LoggerHelper.h"
#include "foundation/NumberTexts.h"
#include "model/DataManager.h"
#include "net/WWWLoader.h"
#include "platform/PlatformGP.h"
#include "platform/PlatformStandIn.h"
#include "platform/PlatformTest.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"
#include "startup/ConfigFileParser.h"

namespace game {

using engine::Json;

namespace {

// Its purchases are not built yet.
class PlatformIOS final : public PlatformBase {
 public:
  std::string PlatformName() const override { return ""; }
};

// Gives the making of each platform the same function type, so that the table below can hold it as
// a pointer and a platform is made only once its row is chosen.
template <class Platform>
engine::Pin<PlatformBase> New() {
  return engine::Make<Platform>();
}

struct Channel {
  const char* Name;
  const char* DeviceType;
  engine::Pin<PlatformBase> (*NewPlatform)();
};
constexpr Channel channels[] = {{"Test", "test", &New<PlatformTest>},
                                {"StandIn", "test", &New<PlatformStandIn>},
                                {"GooglePlay", "android", &New<PlatformGP>},
                                {"AppStore", "ios", &New<PlatformIOS>}};

struct Current {
  engine::Pin<PlatformBase> Platform = New<PlatformTest>();
};
engine::Static<Current> current;

// Asks for the platform at each delivery, so that an order arriving after a change goes to the new
// one.
void OnDelivered(const engine::StoreBilling::Delivery& order) {
  PlatformManager::CurPlatform()->ProvideContentWithOrder(order);
}

// A publisher may have hosts of their own for some things.
std::string HostSetting(const std::string& key, const std::string& usual) {
  std::string host = ConfigFileParser::Setting(key);
  return host.empty() ? usual : host;
}

// "0" before the first login.
std::string Aid() {
  const AccountInstance* account = AccountManager::CurrentAccount();
  return account && !account->Aid.empty() ? account->Aid : "0";
}

// The entries are handed over one by one: if reading one throws, those before it have already gone
// to the DataManager.
void TakeServers(const Json& list) {
  DataManager& data = *DataManager::Instance();
  for (const Json& endpoint : list.StrictList("connectInfo"))
    data.CacheServerConnectInfo(endpoint.Text("ip"), endpoint.Ints("ports"));
  for (const Json& entry : list.StrictList("serverList"))
    data.CacheServerData({.ServerId = entry.Int("serverId"),
                          .ServerName = entry.Text("name"),
                          .Zone = entry.Text("zone"),
                          .PlayerDataList = PlayerDataForServer::ReadAll(entry["userInfo"])});
}

}  // namespace

std::string PlatformBase::ServerListUrl() const {
  return TessilSDKDefinition::Settings().ServerListHost + "/get/serverlist?aid=" + Aid();
}

std::string PlatformBase::LoginDotUrl() const {
  const std::string& host = TessilSDKDefinition::Settings().WebHost;
  if (host.empty()) return "";
  const AccountInstance* account = AccountManager::CurrentAccount();
  // Without an account the query reads "aid=0&sid=-1".
  return host + "/log/login?aid=" + Aid() + "&sid=" + std::to_string(account ? account->LastServerId : -1);
}

engine::Routine PlatformBase::UpdateServerData() const {
  auto answer = WWWLoader::Fetch(ServerListUrl(), 10);
  co_await answer;
  try {
    // Thrown so that a failed connection ends in the same warning as a list that can't be read.
    if (!answer->Error().empty()) throw engine::InputOutputError(answer->Error());
    TakeServers(Json::Parse(answer->Body()));
  } catch (const engine::Exception& failure) {
    LoggerHelper::Warning("Load Server List Failed with Error:" + failure.Message());
  }
}

void PlatformManager::InitConfig() {
  std::string name = ConfigFileParser::Setting("CONFIG_OF_PLATFORM_NAME");
  // The name is a std::string, so texts are compared and not pointers, and case counts:
  // "googleplay" finds no row. The throw comes before anything is set, so platform and settings
  // stay as they were.
  auto channel = std::ranges::find(channels, name, &Channel::Name);
  if (channel == std::end(channels))
    throw engine::NotSupported("The configuration names an unknown store: '" + name + "'");
  SetCurPlatform(channel->NewPlatform());
  auto& settings = TessilSDKDefinition::Settings();
  // These come first, because the three hosts below fall back on Host when they have no setting of
  // their own.
  settings.Host = settings.AccountHost = settings.PayHost =
      ConfigFileParser::Setting("CONFIG_OF_PUBLISHER_HOST");
  settings.ServerListHost = HostSetting("CONFIG_OF_SERVER_LIST_HOST", settings.Host);
  settings.WebHost = HostSetting("CONFIG_OF_WEB_HOST", settings.Host);
  settings.ServerUpdateHost = HostSetting("CONFIG_OF_SERVER_STATE_HOST", settings.Host) + "/server/state";
  settings.DeviceType = channel->DeviceType;
}

PlatformBase* PlatformManager::CurPlatform() {
  return current->Platform.Get();
}

void PlatformManager::SetCurPlatform(engine::Pin<PlatformBase> platform) {
  current->Platform = std::move(platform);
  auto& delivered = engine::StoreBilling::Get().Delivered;
  // Removed before it is added, so that a second change of platform doesn't leave the handler
  // there twice, which would start two confirmations for one delivery.
  delivered -= &OnDelivered;
  delivered += &OnDelivered;
}

std::string PlatformManager::GetRechargeCurrencyCode(int rechargeId) {
  std::string code = CurPlatform()->GetCurrencyCode(rechargeId);
  return code.empty() ? "USD" : code;
}

// Large sums, as some currencies have them, are shown with fewer decimals.
std::string PlatformManager::GetRechargePrice(int rechargeId) {
  // A price that is no number, such as the "--" of PlatformBase, is shown as "0".
  auto price = engine::FindNumber<float>(CurPlatform()->GetPrice(rechargeId));
  if (!price) return "0";
  if (*price >= 10'000'000) return HandleCountNum(static_cast<int64_t>(*price), 2);
  // So 4.99 takes "n2", while 1200 and 12345.5 take "n0". Sums from ten million on have left
  // above, with their fraction cut off.
  const bool isWhole = *price == std::floor(*price);
  return engine::ToText(*price, isWhole || *price >= 10'000 ? "n0" : "n2");
}

}  // namespace game
