#include "engine/net/NetworkSecurity.h"

#include <openssl/ssl.h>

#include "engine/core/Static.h"

namespace engine {

NetworkSecurity& NetworkSecurity::Settings() {
  static Static<NetworkSecurity> settings;
  return *settings;
}

void NetworkSecurity::PrepareLibrary() {
  // By itself OpenSSL frees its state when main returns, under the feet of those threads.
  OPENSSL_init_ssl(OPENSSL_INIT_NO_ATEXIT, nullptr);
}

}  // namespace engine
