/*
 * Asks the system resolver for a host's addresses and turns each into numeric text, keeping the
 * resolver's order.
 */
#include "engine/device/HostLookup.h"

#include <netdb.h>

namespace engine {

std::vector<std::string> FindHostAddresses(const std::string& host) {
  addrinfo wanted{};
  // Without a socket type, the same address could come back once for each type.
  wanted.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) return {};
  std::vector<std::string> addresses;
  for (const addrinfo* entry = found; entry; entry = entry->ai_next) {
    char text[NI_MAXHOST];
    if (getnameinfo(entry->ai_addr, entry->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST) == 0)
      addresses.emplace_back(text);
  }
  freeaddrinfo(found);
  return addresses;
}

}  // namespace engine
