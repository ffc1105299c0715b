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

  // For those who use TLS on threads that run until the very end of the program: call it before.
  static void PrepareLibrary();
};

}  // namespace engine
