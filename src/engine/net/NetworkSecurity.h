#pragma once

#include <string>

namespace engine {

// How the program's connections are secured. Set once at the start.
struct NetworkSecurity {
  // Sessions use TLS and check the server's certificate. With this set, those to this machine itself are
  // plain.
  bool PlainSessionsOnLoopback = false;
  // A PEM file with certificates to trust besides the system's, or empty.
  std::string TrustedCertificates;

  static NetworkSecurity& Settings();
};

}  // namespace engine
