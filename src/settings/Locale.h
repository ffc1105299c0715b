#pragma once

#include <string>

namespace game {

// A language and a country in small letters, as "en-US" or "zh_Hant" names them.
struct Locale {
  std::string Language, Country;

  Locale() = default;
  explicit Locale(const std::string& text);
  // Of the device; empty when it doesn't tell.
  static Locale GetNativeLocale();
};

}  // namespace game
