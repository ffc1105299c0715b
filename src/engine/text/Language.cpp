#include "engine/text/Language.h"

#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/io/Asset.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "engine/scene/World.h"
#include "engine/text/Localizer.h"

namespace engine {

namespace {

struct LanguageRow {
  DeviceLanguage Number;
  std::string Name;
  std::string Tag;
};

const LanguageRow Languages[] = {
    {DeviceLanguage::Afrikaans, "Afrikaans", "af"},
    {DeviceLanguage::Arabic, "Arabic", "ar"},
    {DeviceLanguage::Basque, "Basque", "eu"},
    {DeviceLanguage::Belarusian, "Belarusian", "be"},
    {DeviceLanguage::Bulgarian, "Bulgarian", "bg"},
    {DeviceLanguage::Catalan, "Catalan", "ca"},
    {DeviceLanguage::Chinese, "Chinese (Simplified)", "zh-Hans"},
    {DeviceLanguage::ChineseSimplified, "Chinese (Simplified)", "zh-Hans"},
    {DeviceLanguage::ChineseTraditional, "Chinese (Traditional)", "zh-Hant"},
    {DeviceLanguage::Czech, "Czech", "cs"},
    {DeviceLanguage::Danish, "Danish", "da"},
    {DeviceLanguage::Dutch, "Dutch", "nl"},
    {DeviceLanguage::English, "English", "en"},
    {DeviceLanguage::Estonian, "Estonian", "et"},
    {DeviceLanguage::Faroese, "Faroese", "fo"},
    {DeviceLanguage::Finnish, "Finnish", "fi"},
    {DeviceLanguage::French, "French", "fr"},
    {DeviceLanguage::German, "German", "de"},
    {DeviceLanguage::Greek, "Greek", "el"},
    {DeviceLanguage::Hebrew, "Hebrew", "he"},
    {DeviceLanguage::Hindi, "Hindi", "hi"},
    {DeviceLanguage::Hungarian, "Hungarian", "hu"},
    {DeviceLanguage::Icelandic, "Icelandic", "is"},
    {DeviceLanguage::Indonesian, "Indonesian", "id"},
    {DeviceLanguage::Italian, "Italian", "it"},
    {DeviceLanguage::Japanese, "Japanese", "ja"},
    {DeviceLanguage::Korean, "Korean", "ko"},
    {DeviceLanguage::Latvian, "Latvian", "lv"},
    {DeviceLanguage::Lithuanian, "Lithuanian", "lt"},
    {DeviceLanguage::Malay, "Malay", "ms"},
    {DeviceLanguage::Norwegian, "Norwegian", "no"},
    {DeviceLanguage::Polish, "Polish", "pl"},
    {DeviceLanguage::Portuguese, "Portuguese", "pt"},
    {DeviceLanguage::Romanian, "Romanian", "ro"},
    {DeviceLanguage::Russian, "Russian", "ru"},
    {DeviceLanguage::Serbian, "Serbian", "sr"},
    {DeviceLanguage::Slovak, "Slovak", "sk"},
    {DeviceLanguage::Slovenian, "Slovenian", "sl"},
    {DeviceLanguage::Spanish, "Spanish", "es"},
    {DeviceLanguage::Swedish, "Swedish", "sv"},
    {DeviceLanguage::Thai, "Thai", "th"},
    {DeviceLanguage::Turkish, "Turkish", "tr"},
    {DeviceLanguage::Ukrainian, "Ukrainian", "uk"},
    {DeviceLanguage::Vietnamese, "Vietnamese", "vi"},
};
const LanguageRow& English =
    *std::find_if(std::begin(Languages), std::end(Languages),
                  [](const LanguageRow& row) { return row.Number == DeviceLanguage::English; });

using Terms = std::unordered_map<std::string, std::string>;

struct LanguageState {
  std::string Current = English.Name;
  std::string Tag = English.Tag;
  std::map<std::string, Terms> Languages;
  Event<> Changed;
};
Static<LanguageState> state;

void ReadTerms(const std::string& language, std::string json, Terms& terms) {
  try {
    for (const auto& [term, text] : Json::Parse(std::move(json)).Members()) terms[term] = text.AsText();
  } catch (const JsonError& damage) {
    Console::Error("the texts in " + language + " are damaged: " + damage.Message());
  }
}

// Read from the package when a language is first needed.
Terms& TermsOf(const std::string& language) {
  auto [place, isNew] = state->Languages.try_emplace(language);
  if (isNew)
    if (auto* packaged = Resources::Find<TextAsset>("Languages/" + language))
      ReadTerms(language, packaged->Text(), place->second);
  return place->second;
}

}  // namespace

const std::string& Language::Current() {
  return state->Current;
}

const std::string& Language::Tag() {
  return state->Tag;
}

Event<>& Language::Changed() {
  return state->Changed;
}

void Language::SetCurrent(const std::string& name) {
  if (name == state->Current) return;
  if (TermsOf(name).empty()) {
    Console::Warning("There are no texts in the language \"" + name + "\"; it stays " + state->Current);
    return;
  }
  state->Current = name;
  auto row =
      std::find_if(std::begin(Languages), std::end(Languages), [&](auto& row) { return row.Name == name; });
  state->Tag = row == std::end(Languages) ? English.Tag : row->Tag;
  for (Localizer* localizer : World::FindAll<Localizer>()) Guarded([&] { localizer->CatchUp(); });
  state->Changed();
}

const std::string* Language::FindText(const std::string& term) {
  const Terms& terms = TermsOf(state->Current);
  auto found = terms.find(term);
  return found == terms.end() || found->second.empty() ? nullptr : &found->second;
}

void Language::AddTerms(const std::string& language, std::string json) {
  ReadTerms(language, std::move(json), TermsOf(language));
}

DeviceLanguage Language::OfDevice() {
  std::string locale;
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(variable); value && *value && locale.empty()) locale = value;
  std::string code = locale.substr(0, locale.find_first_of("_-.@"));
  if (code == "zh") {
    auto names = [&](const char* part) { return locale.find(part) != std::string::npos; };
    if (names("Hant") || names("TW") || names("HK") || names("MO")) return DeviceLanguage::ChineseTraditional;
    if (names("Hans") || names("CN") || names("SG")) return DeviceLanguage::ChineseSimplified;
    return DeviceLanguage::Chinese;
  }
  if (code == "nb" || code == "nn") code = "no";
  for (const LanguageRow& row : Languages)
    if (row.Tag == code) return row.Number;
  return DeviceLanguage::Unknown;
}

const std::string& Language::NameOf(DeviceLanguage language) {
  for (const LanguageRow& row : Languages)
    if (row.Number == language) return row.Name;
  return English.Name;
}

}  // namespace engine
