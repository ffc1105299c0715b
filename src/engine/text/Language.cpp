/*
 * Holds the current language and, for each language asked for, a table from term to text that is
 * filled from the package on first use. Lookups meet in FindText, which tries the current language
 * and then English; Text falls back to the term itself and can fill places with parameters.
 * SetCurrent checks that the new language has texts before it changes the shared state, then
 * brings number signs, labels and listeners up to date in that order. Apart from that state, the
 * locale variables of the environment are turned into a DeviceLanguage, whose name SetCurrent
 * understands.
 */
#include "engine/text/Language.h"

#include "engine/core/Console.h"
#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/io/Asset.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "engine/scene/World.h"
#include "engine/text/Localizer.h"

namespace engine {

namespace {

struct LanguageTag {
  DeviceLanguage Language;
  const char* Tag;
};
using enum DeviceLanguage;
// Searched both ways: by name in SetCurrent and by tag in OfDevice. Chinese and ChineseSimplified
// share a name, so they must share a tag too, since the last match wins in SetCurrent.
const LanguageTag Tags[] = {{Afrikaans, "af"},
                            {Arabic, "ar"},
                            {Basque, "eu"},
                            {Belarusian, "be"},
                            {Bulgarian, "bg"},
                            {Catalan, "ca"},
                            {Chinese, "zh-Hans"},
                            {ChineseSimplified, "zh-Hans"},
                            {ChineseTraditional, "zh-Hant"},
                            {Czech, "cs"},
                            {Danish, "da"},
                            {Dutch, "nl"},
                            {English, "en"},
                            {Estonian, "et"},
                            {Faroese, "fo"},
                            {Finnish, "fi"},
                            {French, "fr"},
                            {German, "de"},
                            {Greek, "el"},
                            {Hebrew, "he"},
                            {Hindi, "hi"},
                            {Hungarian, "hu"},
                            {Icelandic, "is"},
                            {Indonesian, "id"},
                            {Italian, "it"},
                            {Japanese, "ja"},
                            {Korean, "ko"},
                            {Latvian, "lv"},
                            {Lithuanian, "lt"},
                            {Malay, "ms"},
                            {Norwegian, "no"},
                            {Polish, "pl"},
                            {Portuguese, "pt"},
                            {Romanian, "ro"},
                            {Russian, "ru"},
                            {Serbian, "sr"},
                            {Slovak, "sk"},
                            {Slovenian, "sl"},
                            {Spanish, "es"},
                            {Swedish, "sv"},
                            {Thai, "th"},
                            {Turkish, "tr"},
                            {Ukrainian, "uk"},
                            {Vietnamese, "vi"}};

using Terms = std::unordered_map<std::string, std::string>;

struct LanguageState {
  std::string Current = "English";
  std::string Tag = "en";
  // Nodes of a map stay where they are, so a reference from TermsOf holds while other languages
  // are added.
  std::map<std::string, Terms> Languages;
  Event<> Changed;
};
Static<LanguageState> state;

void ReadTerms(const std::string& language, std::string json, Terms& terms) {
  try {
    // A term that is already there gets the new text, so of two files with the same term the one
    // read last wins.
    for (const auto& [term, text] : Json::Parse(std::move(json)).Members()) terms[term] = text.AsText();
  } catch (const JsonError& damage) {
    // Caught for each file, so one that is damaged does not keep the others of its language from
    // being read.
    Console::Mistake("the texts in " + language + " are damaged: " + damage.Message());
  }
}

// Read from the package when a language is first needed.
Terms& TermsOf(const std::string& language) {
  // The empty table goes in before any file is read, so a language without files is remembered as
  // empty and not searched for again.
  auto [place, isNew] = state->Languages.try_emplace(language);
  if (isNew)
    for (auto* packaged : Resources::FindAll<TextAsset>("Languages/" + language))
      ReadTerms(language, packaged->Text(), place->second);
  return place->second;
}

// An empty text counts as none, which lets a term not yet translated fall back to English.
const std::string* FindIn(const Terms& terms, const std::string& term) {
  auto found = terms.find(term);
  return found == terms.end() || found->second.empty() ? nullptr : &found->second;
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
  // This may read the files of the language, but the state is still untouched, so a refusal leaves
  // the old language whole.
  if (TermsOf(name).empty()) {
    Console::Warning("There are no texts in the language \"" + name + "\"; it stays " + state->Current);
    return;
  }
  state->Current = name;
  // Stands for a name that matches nothing in the table, such as a language known only through
  // AddTerms.
  state->Tag = "en";
  for (const LanguageTag& known : Tags)
    if (NameOf(known.Language) == name) state->Tag = known.Tag;
  // The first two signs are one byte each and the rest is the percent sign, which may be longer:
  // ".,%" gives '.', ',' and "%". A shorter text leaves the signs as they are.
  if (const std::string* signs = FindText("NumberSigns"); signs && signs->size() > 2)
    SetNumberSigns({signs->at(0), signs->at(1), signs->substr(2)});
  // Current must be set by now, because CatchUp compares it with the language each label was
  // written in.
  for (Localizer* localizer : World::FindAll<Localizer>()) Guarded([&] { localizer->CatchUp(); });
  // Comes last, so listeners find the new signs and labels in place, and what they write to a
  // label themselves stays.
  state->Changed();
}

// The pointer leads into the table, so AddTerms changes the text behind it when it replaces that
// term.
const std::string* Language::FindText(const std::string& term) {
  const std::string* text = FindIn(TermsOf(state->Current), term);
  return text ? text : FindIn(TermsOf("English"), term);
}

std::string Language::Text(const std::string& term) {
  const std::string* text = FindText(term);
  return text ? *text : term;
}

// In one pass: what a parameter says is not searched for places.
std::string Language::Text(const std::string& term, const std::vector<TextParameter>& parameters) {
  // A copy that must outlive the loop, since the view below points into it.
  const std::string text = Text(term);
  std::string_view rest = text;
  std::string filled;
  // With Value = 3, "Day {[Value]} of {[Max]}" has open = 4 and close = 11, so the name is the 5
  // characters from 6. Max has no parameter and stays as written: "Day 3 of {[Max]}".
  for (size_t open; (open = rest.find("{[")) != rest.npos;) {
    const size_t close = rest.find("]}", open);
    if (close == rest.npos) break;
    auto found = std::ranges::find(parameters, rest.substr(open + 2, close - open - 2), &TextParameter::Name);
    const bool isFilled = found != parameters.end();
    filled.append(rest, 0, isFilled ? open : open + 2);
    if (isFilled) filled += found->Value;
    // After an unknown name only the opening signs are passed, so a place that begins within it is
    // still found, as in "{[a {[Value]}".
    rest.remove_prefix(isFilled ? close + 2 : open + 2);
  }
  return filled.append(rest);
}

// TermsOf reads the packaged texts first, so the added ones replace them. Labels already written
// keep their text until they are written again.
void Language::AddTerms(const std::string& language, std::string json) {
  ReadTerms(language, std::move(json), TermsOf(language));
}

DeviceLanguage Language::OfDevice() {
  std::string locale;
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(variable); value && *value && locale.empty()) locale = value;
  // "de_DE.UTF-8" becomes "de"; a locale without any of these separators is taken whole.
  std::string code = locale.substr(0, locale.find_first_of("_-.@"));
  // Chinese needs script or region, which the code has lost, so the whole locale is searched:
  // "zh_TW.UTF-8" is traditional.
  if (code == "zh") {
    auto names = [&](const char* part) { return locale.find(part) != std::string::npos; };
    if (names("Hant") || names("TW") || names("HK") || names("MO")) return ChineseTraditional;
    if (names("Hans") || names("CN") || names("SG")) return ChineseSimplified;
    return Chinese;
  }
  // The two written forms of Norwegian have codes of their own, but the table knows only "no".
  if (code == "nb" || code == "nn") code = "no";
  for (const LanguageTag& known : Tags)
    if (known.Tag == code) return known.Language;
  return Unknown;
}

std::string Language::NameOf(DeviceLanguage language) {
  switch (language) {
    case Unknown:
      return "English";
    case Chinese:
    case ChineseSimplified:
      return "Chinese (Simplified)";
    case ChineseTraditional:
      return "Chinese (Traditional)";
    default:
      // The namespace is needed: without it the call would find this method again and never end.
      return engine::NameOf(language);
  }
}

}  // namespace engine
