#include "platform/PlatformManager.h"

#include "engine/core/Static.h"
#include "engine/io/Json.h"
#include "foundation/LoggerHelper.h"
#include "model/DataManager.h"
#include "net/WWWLoader.h"
#include "platform/PlatformTest.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/ConfigFileParser.h"

namespace game {

using engine::Json;

namespace {

struct Current {
  std::unique_ptr<PlatformBase> Platform = std::make_unique<PlatformTest>();
};
engine::Static<Current> current;

void TakeServers(const Json& list) {
  DataManager& data = *DataManager::Instance();
  for (const Json& endpoint : list.StrictList("connectInfo"))
    data.CacheServerConnectInfo(endpoint.Text("ip"), endpoint.Ints("ports"));
  for (const Json& entry : list.StrictList("serverList")) {
    ServerData server{
        .ServerId = entry.Int("serverId"), .ServerName = entry.Text("name"), .Zone = entry.Text("zone")};
    for (const Json& player : entry["userInfo"])
      server.PlayerDataList.push_back({player.Long("uid"), player.Text("playerName")});
    data.CacheServerData(server);
  }
}

}  // namespace

engine::Routine PlatformBase::UpdateServerData() const {
  auto answer = WWWLoader::Fetch(ServerListUrl(), 10);
  co_await answer;
  try {
    if (!answer->Error().empty()) throw engine::InputOutputError(answer->Error());
    TakeServers(Json::Parse(answer->Body()));
  } catch (const engine::Exception& failure) {
    LoggerHelper::Warning("Load Server List Failed with Error:" + failure.Message());
  }
}

void PlatformManager::InitConfig() {
  std::string name = ConfigFileParser::Setting("CONFIG_OF_PLATFORM_NAME");
  if (name != "Test") throw engine::NotSupported("The configuration names an unknown store: '" + name + "'");
  SetCurPlatform(std::make_unique<PlatformTest>());
  auto& settings = TessilSDKDefinition::Settings();
  settings.Host = settings.AccountHost = ConfigFileParser::Setting("CONFIG_OF_PUBLISHER_HOST");
  settings.ServerUpdateHost = settings.Host + "/server/state";
  settings.DeviceType = "test";
}

PlatformBase* PlatformManager::CurPlatform() {
  return current->Platform.get();
}

void PlatformManager::SetCurPlatform(std::unique_ptr<PlatformBase> platform) {
  current->Platform = std::move(platform);
}

}  // namespace game
