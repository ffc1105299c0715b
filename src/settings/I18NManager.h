#pragma once

#include <map>
#include <string>

#include "engine/core/OrderedMap.h"
#include "foundation/FontManager.h"

namespace game {

enum class LocKey : int;

// Texts with tokens, as older screens ask for them; new code takes engine::Language, and a Localizer in a
// template. "${amount}" in a text shows the token of that name, which the caller sets just before:
// I18NManager::SetToken("amount", "5"). They lie among the others that engine::Language finds; a locale
// document may come with newer ones.
class I18NManager {
 public:
  // Reads the texts and the names of the fonts from a locale document. An empty one is logged.
  void ProcessLocData(const std::string& locText);
  static std::string GetLocAssetForCurrentLocale() { return GetLocAssetForLangCode("en"); }
  static std::string GetLocAssetForLangCode(const std::string& code);

  // "[key]" when there is no text.
  std::string GetText(const std::string& key) const;
  std::string GetText(LocKey key) const;

  // Tokens last until they are set again. "CR" is a new line.
  static void SetToken(const std::string& textKey, const std::string& textValue);
  static void ClearToken(const std::string& textKey);
  // Placeholders of unknown tokens stay.
  static std::string ExpandTokens(const std::string& text);

  // The names of the languages by their code, in the order in which they are listed.
  const engine::OrderedMap<std::string, std::string>& GetLanguageTable();
  // The older texts are there in English only.
  static bool IsLanguageCodeSupported(const std::string&) { return false; }
  static std::string GetSystemLanguageCode() { return "en"; }

  // Hands the fonts that the document names to the font manager.
  void UpdateFont() const;

 private:
  std::map<std::string, std::string> m_LocKeys;
  std::map<FontManager::Style, std::string> m_FontData;
  engine::OrderedMap<std::string, std::string> m_LanguageTable;
};

}  // namespace game
