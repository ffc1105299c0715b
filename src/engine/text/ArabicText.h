#pragma once

#include <string>
#include <string_view>

namespace engine {

// For stored texts: without vowel marks, and with the digits 0 to 9. Letters are joined and ordered when a
// text is laid out, not here.
std::string SimplifyArabic(std::string_view text);

}  // namespace engine
