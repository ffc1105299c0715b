#include "startup/RemoteConfig.h"

#include "engine/core/Clock.h"
#include "engine/core/Static.h"
#include "foundation/LoggerHelper.h"
#include "net/WWWLoader.h"
#include "platform/PublisherReply.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/ConfigFileParser.h"
#include "startup/update/HostUtilInternal.h"

namespace game {

namespace {

constexpr int Tries = 6;
constexpr float SecondsBetweenTries = 1;
constexpr double SecondsForAllTries = 20;  // then the player wants to know

engine::Static<RemoteConfig> current;

std::string Address() {
  std::string path = ConfigFileParser::Setting("CONFIG_OF_REMOTE_CONFIG_URL");
  const auto& settings = TessilSDKDefinition::Settings();
  return HostUtilInternal::GetPlatformUrl(path.empty() ? "/parameter/info?" : path) +
         "&bigversion=" + engine::UrlEscape(settings.LocalBigVersion) + "&devicetype=" + settings.DeviceType;
}

void Take(const engine::Json& data) {
  *current = {data.Text("BIG_VERSION"), data.Text("SMALL_VERSION"), data.Text("PACKAGE_URL")};
  std::vector<std::string> hosts = engine::Split(data.Text("CDN_LIST"), ",");
  std::erase(hosts, "");
  HostUtilInternal::InitCdnHost(hosts);
}

}  // namespace

const RemoteConfig& RemoteConfig::Current() {
  return *current;
}

engine::Routine RemoteConfig::Fetch() {
  double end = engine::Clock::RealTime() + SecondsForAllTries;
  for (int i = 0; i < Tries && engine::Clock::RealTime() < end; ++i) {
    if (i > 0) co_await engine::RealSeconds(SecondsBetweenTries);
    auto answer = WWWLoader::Fetch(Address(), 10);
    co_await answer;
    try {
      Take(ReadPublisherData(*answer));
      co_return;
    } catch (const engine::Exception& failure) {
      LoggerHelper::Warning("The publisher tells no versions: " + failure.Message());
    }
  }
}

}  // namespace game
