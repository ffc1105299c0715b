/*
 * Keeps the current language and turns languages into the codes that the configuration and other
 * services use. Init takes the number stored under SettingKey, or failing that looks up the
 * device's language in the table; SetLan replaces the language and stores it. Init itself stores
 * nothing, so each Init asks the device until SetLan has been called. Before Init the language is
 * EN.
 */
#include "settings/older/GameLanguageManager.h"

#include "engine/core/Static.h"
#include "engine/io/Preferences.h"
#include "engine/text/Language.h"
#include "foundation/LoggerHelper.h"

namespace game {

using engine::DeviceLanguage;
using engine::Preferences;

namespace {

const char* const SettingKey = "LanguageSettingKey";

struct Codes {
  ELanguage Language;
  const char *Configuration, *AIHelper, *Translation;
  DeviceLanguage Device;
};
// The first row must stay English, as CodesOf falls back on it. The last has no device language of
// its own, and OfDevice keeps its Unknown from matching.
const Codes Languages[] = {{ELanguage::EN, "en", "en", "en", DeviceLanguage::English},
                           {ELanguage::AR, "ar", "ar", "ar", DeviceLanguage::Arabic},
                           {ELanguage::KO, "ko", "ko", "ko", DeviceLanguage::Korean},
                           {ELanguage::JA, "ja", "ja", "ja", DeviceLanguage::Japanese},
                           {ELanguage::FR, "fr", "fr", "fr", DeviceLanguage::French},
                           {ELanguage::RU, "ru", "ru", "ru", DeviceLanguage::Russian},
                           {ELanguage::DE, "de", "de", "de", DeviceLanguage::German},
                           {ELanguage::TR, "tr", "tr", "tr", DeviceLanguage::Turkish},
                           {ELanguage::ES, "es", "es", "es", DeviceLanguage::Spanish},
                           {ELanguage::PT, "pt", "pt", "pt", DeviceLanguage::Portuguese},
                           {ELanguage::ZH_CN, "zh", "zh_CN", "cn", DeviceLanguage::ChineseSimplified},
                           {ELanguage::ZH_TW, "tw", "zh_TW", "tw", DeviceLanguage::ChineseTraditional},
                           {ELanguage::INA, "in", "id", "id", DeviceLanguage::Indonesian},
                           {ELanguage::VN, "vn", "vi", "vi", DeviceLanguage::Vietnamese},
                           {ELanguage::TH, "th", "th", "th", DeviceLanguage::Thai},
                           {ELanguage::IT, "it", "it", "it", DeviceLanguage::Italian},
                           {ELanguage::DU, "du", "af", "nl", DeviceLanguage::Dutch},
                           {ELanguage::PO, "po", "en", "pl", DeviceLanguage::Polish},
                           {ELanguage::MA, "ma", "en", "ms", DeviceLanguage::Unknown}};

// INVALID has no row and so gets the English codes.
const Codes& CodesOf(ELanguage language) {
  for (const Codes& codes : Languages)
    if (codes.Language == language) return codes;
  return Languages[0];
}

ELanguage OfDevice() {
  DeviceLanguage device = engine::Language::OfDevice();
  LoggerHelper::Debug("default language = " + engine::NameOf(device));
  // Must come before the loop, or a device of unknown language would match the row of MA.
  if (device == DeviceLanguage::Unknown) return ELanguage::EN;
  // Chinese without a known script has no row in the table; it counts as simplified.
  if (device == DeviceLanguage::Chinese) return ELanguage::ZH_CN;
  for (const Codes& codes : Languages)
    if (codes.Device == device) return codes.Language;
  return ELanguage::EN;
}

engine::Static<GameLanguageManager> instance;

}  // namespace

GameLanguageManager& GameLanguageManager::Instance() {
  return *instance;
}

void GameLanguageManager::Init() {
  // The stored number is the value in ELanguage, so existing languages must keep their numbers, or
  // stored choices change their meaning.
  m_CurrentLan = IsInit() ? static_cast<ELanguage>(Preferences::Int(SettingKey)) : OfDevice();
}

// True once a choice is stored, perhaps in an earlier run; it does not tell whether Init has been
// called.
bool GameLanguageManager::IsInit() {
  return Preferences::Has(SettingKey);
}

void GameLanguageManager::SetLan(ELanguage lan) {
  m_CurrentLan = lan;
  Preferences::Set(SettingKey, static_cast<int>(lan));
  Preferences::Save();
}

// Only Indonesian differs for data: "id" there, "in" otherwise.
std::string GameLanguageManager::GetLanShort(ELanguage lan, bool isData) {
  return isData && lan == ELanguage::INA ? "id" : CodesOf(lan).Configuration;
}

std::string GameLanguageManager::GetAIHelperLanShort(ELanguage lan) {
  return CodesOf(lan).AIHelper;
}

std::string GameLanguageManager::GetTranslateLanShort(ELanguage lan) const {
  return CodesOf(lan == ELanguage::INVALID ? m_CurrentLan : lan).Translation;
}

}  // namespace game
