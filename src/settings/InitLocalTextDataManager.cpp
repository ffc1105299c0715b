/*
 * Loads the languages and their early texts from resources and picks the row to show. OnCreate
 * reads both tables, FindLanguage decides on the language, and GetCurPrototype and ApplyLanguage
 * build on that decision. Only GetCurPrototype stores it as the player's choice.
 */
#include "settings/InitLocalTextDataManager.h"

#include "engine/text/Language.h"
#include "foundation/FileUtils.h"
#include "foundation/Managers.h"
#include "settings/SettingUtil.h"

namespace game {

using engine::Json;
using engine::Language;

namespace {

template <class Row>
std::vector<Row> ReadTable(const std::string& name) {
  // The document holds its rows under the table's own name, hence the name twice.
  return engine::ReadRows<Row>(FileUtils::DeSerializeJsonDocFromResource("GameData/" + name)[name]);
}

}  // namespace

void InitLocalTextDataManager::OnCreate() {
  Singleton::OnCreate();
  OnReloadDownLoadText();
}

void InitLocalTextDataManager::OnReloadDownLoadText() {
  m_Languages = ReadTable<LanguageKeyPrototype>("td_languagekey_data");
  m_Texts.clear();
  for (auto& texts : ReadTable<DownLoadLanguagePrototype>("td_languageDownLoad_data"))
    m_Texts[texts.Id] = std::move(texts);
}

const DownLoadLanguagePrototype& InitLocalTextDataManager::GetCurPrototype() {
  // Callers get a reference, so there must be a row that outlives the call even when no texts were
  // read.
  static const DownLoadLanguagePrototype none;
  if (m_Texts.empty()) return none;
  const LanguageKeyPrototype* language = FindLanguage();
  if (!language) return m_Texts.begin()->second;
  SettingUtil::SetPlayerLanguage(language->Id);
  auto texts = m_Texts.find(language->Id);
  // A language without texts of its own gets those with the lowest Id.
  return texts == m_Texts.end() ? m_Texts.begin()->second : texts->second;
}

void InitLocalTextDataManager::ApplyLanguage() {
  if (const LanguageKeyPrototype* language = FindLanguage()) Language::SetCurrent(language->LanguageKey);
}

// The stored choice comes first, with 0 meaning none, then the device's language, then English,
// then the first row. The result is null only for an empty table, and it points into m_Languages,
// so a reload makes it invalid.
const LanguageKeyPrototype* InitLocalTextDataManager::FindLanguage() const {
  int choice = SettingUtil::GetPlayerLanguage();
  for (const LanguageKeyPrototype& language : m_Languages)
    if (choice != 0 && language.Id == choice) return &language;
  for (const std::string& name : {Language::NameOf(Language::OfDevice()), std::string("English")})
    for (const LanguageKeyPrototype& language : m_Languages)
      if (language.LanguageKey == name) return &language;
  return m_Languages.empty() ? nullptr : &m_Languages.front();
}

MANAGER(InitLocalTextDataManager)

}  // namespace game
