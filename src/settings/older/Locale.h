#pragma once

#include <string>

namespace engine {
class Json;
}

namespace game {

// A language and a country in small letters, as "en-US" or "zh_Hant" names them.
struct Locale {
  std::string Language, Country;

  Locale() = default;
  explicit Locale(const std::string& text);
  // {"lang": "en", "country": "us"}, which are also the defaults; empty without an object.
  static Locale FromJson(const engine::Json& saved);
  engine::Json ToJson() const;
  // Of the device; empty when it doesn't tell.
  static Locale GetNativeLocale();
};

}  // namespace game
