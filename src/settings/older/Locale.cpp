/*
 * Cuts a locale's name into language and country, and carries both to and from JSON.
 */
#include "settings/older/Locale.h"

#include "data/GameConfig.h"
#include "engine/core/Text.h"
#include "engine/device/services/NativeObjects.h"
#include "engine/io/Json.h"
#include "foundation/LoggerHelper.h"

namespace game {

Locale::Locale(const std::string& text) {
  // Small letters and "_" come first, so "zh-Hant-TW" splits into zh, hant and tw; the third part
  // is not used.
  std::vector<std::string> parts = engine::Split(engine::Replace(engine::ToLower(text), "-", "_"), "_");
  Language = parts[0];
  if (parts.size() < 2) return;
  Country = parts[1];
  for (const std::vector<std::string>& mapping : GameConfig::Get().I18N.RegionMapping) {
    // The mapping has to name countries in small letters to match. The first pair that fits
    // decides, and its result is not mapped again.
    if (mapping.size() < 2 || mapping[0] != Country) continue;
    Country = mapping[1];
    return;
  }
}

Locale Locale::FromJson(const engine::Json& saved) {
  Locale locale;
  if (!saved) return locale;
  locale.Language = saved.Text("lang", "en");
  locale.Country = saved.Text("country", "us");
  return locale;
}

engine::Json Locale::ToJson() const {
  return engine::Json::NewObject({{"lang", Language}, {"country", Country}});
}

Locale Locale::GetNativeLocale() {
  try {
    auto& native = engine::NativeObjects::Get();
    return Locale(std::get<std::string>(native.Call("locale.LocalePlugin", "GetLocale")));
  } catch (const std::exception& failure) {
    LoggerHelper::Info(std::string("The device does not tell its locale: ") + failure.what());
    return {};
  }
}

}  // namespace game
