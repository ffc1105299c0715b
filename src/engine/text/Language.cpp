#include "engine/text/Language.h"

#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>

#include "engine/core/Console.h"
#include "engine/core/Static.h"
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

struct Terms {
  std::unordered_map<std::string, std::string> Texts;
  bool IsPackageRead = false;
};

struct LanguageState {
  std::string Current = English.Name;
  std::string Tag = English.Tag;
  std::map<std::string, Terms> Languages;
  Language::PackageReader ReadPackage;
  Event<> Changed;
};
Static<LanguageState> state;

// Takes the texts of a JSON object; values of other kinds are left out.
struct TermReader : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, TermReader> {
  explicit TermReader(Terms& terms) : Into(terms) {}
  bool Key(const char* text, rapidjson::SizeType length, bool) {
    Term.assign(text, length);
    return true;
  }
  bool String(const char* text, rapidjson::SizeType length, bool) {
    Into.Texts[Term].assign(text, length);
    return true;
  }
  bool Default() { return true; }

  Terms& Into;
  std::string Term;
};

void ReadTerms(const std::string& language, std::string_view json, Terms& terms) {
  TermReader handler(terms);
  rapidjson::MemoryStream stream(json.data(), json.size());
  rapidjson::Reader reader;
  if (!reader.Parse(stream, handler))
    Console::Error("the texts in " + language + " are damaged at byte " +
                   std::to_string(reader.GetErrorOffset()) + ": " +
                   rapidjson::GetParseError_En(reader.GetParseErrorCode()));
}

Terms& TermsOf(const std::string& language) {
  Terms& terms = state->Languages[language];
  if (state->ReadPackage && !terms.IsPackageRead) {
    terms.IsPackageRead = true;
    if (std::string json = state->ReadPackage(language); !json.empty()) ReadTerms(language, json, terms);
  }
  return terms;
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
  if (TermsOf(name).Texts.empty()) {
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
  const auto& texts = TermsOf(state->Current).Texts;
  auto found = texts.find(term);
  return found == texts.end() || found->second.empty() ? nullptr : &found->second;
}

void Language::AddTerms(const std::string& language, std::string_view json) {
  ReadTerms(language, json, TermsOf(language));
}

void Language::SetPackage(PackageReader read) {
  state->ReadPackage = std::move(read);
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
