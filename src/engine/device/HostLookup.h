#pragma once

#include <string>
#include <vector>

namespace engine {

// The addresses of a host, as numbers, the preferred one first; none when the look-up fails. It may take
// many seconds: call it on the worker pool.
std::vector<std::string> FindHostAddresses(const std::string& host);

}  // namespace engine
