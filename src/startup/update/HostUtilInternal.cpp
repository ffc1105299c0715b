/*
 * Holds the list of download hosts and builds addresses from it; InitCdnHost has to run first, as
 * SelectCdnUrl throws for an index the list doesn't have.
 */
#include "startup/update/HostUtilInternal.h"

#include "engine/core/Static.h"
#include "platform/TessilSDKDefinition.h"

namespace game {

namespace {

engine::Static<std::vector<std::string>> cdnHosts;

// Where the path of an address begins.
size_t PathStart(const std::string& address) {
  size_t host = address.find("://");
  return std::min(address.find('/', host == address.npos ? 0 : host + 3), address.size());
}

}  // namespace

void HostUtilInternal::InitCdnHost(const std::vector<std::string>& hosts) {
  *cdnHosts = hosts;
}

int HostUtilInternal::CdnCount() {
  return static_cast<int>(cdnHosts->size());
}

std::string HostUtilInternal::SelectCdnUrl(int index) {
  const std::string& host = cdnHosts->at(static_cast<size_t>(index));
  return host.substr(0, PathStart(host)) + "/cdn";
}

std::string HostUtilInternal::GetPlatformUrl(const std::string& address) {
  const std::string& host = TessilSDKDefinition::Settings().Host;
  return host.substr(0, PathStart(host)) + address.substr(PathStart(address));
}

}  // namespace game
