#pragma once

#include <string>
#include <vector>

namespace game {

// The hosts from which resources are downloaded, and addresses at the publisher's own.
class HostUtilInternal {
 public:
  // As the publisher lists them. Only scheme, host and port of an address count.
  static void InitCdnHost(const std::vector<std::string>& hosts);
  static int CdnCount();
  // "https://host:444/cdn", which holds what is downloaded.
  static std::string SelectCdnUrl(int index);

  // The address's path and query at the publisher's host.
  static std::string GetPlatformUrl(const std::string& address);
};

}  // namespace game
