#pragma once

#include <string>
#include <string_view>

namespace engine {

// Digests of the bytes, as lower-case hex digits.
std::string Md5(std::string_view bytes);
std::string Sha1(std::string_view bytes);

// A new random one: "0f8fad5b-d9cb-469f-a165-70867728950e".
std::string NewUuid();

}  // namespace engine
