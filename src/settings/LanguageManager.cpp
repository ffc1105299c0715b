/*
 * Chooses the game's language from the design table and passes it to engine::Language. Init builds
 * the list of offered languages and then settles the current one; ChangeLanguage later stores and
 * applies a new choice. The current language is kept as an Id and looked up again when asked for.
 */
#include "settings/LanguageManager.h"

#include "engine/text/Language.h"
#include "foundation/Managers.h"
#include "settings/LanguageKeyPrototype.h"
#include "settings/SettingUtil.h"

namespace game {

using engine::Language;

namespace {

const LanguageKeyPrototype* FindLanguage(int id) {
  return LanguageKeyDatas.Find(id);
}

}  // namespace

void LanguageManager::Init() {
  m_Languages = LanguageKeyDatas.FindAll([](const auto& language) { return language.isOpen == 1; });
  // Stable, so languages with the same Sort keep their order.
  std::stable_sort(m_Languages.begin(), m_Languages.end(),
                   [](const auto* a, const auto* b) { return a->Sort < b->Sort; });

  // Looks in the whole table, so a stored choice still holds when its language is no longer
  // offered.
  if (auto* chosen = FindLanguage(SettingUtil::GetPlayerLanguage())) {
    Language::SetCurrent(chosen->LanguageKey);
    m_CurLanguageKeyID = chosen->Id;
    return;
  }
  Language::SetCurrent(Language::NameOf(Language::OfDevice()));
  // If the device's language is offered, it becomes the stored choice. Otherwise nothing is stored
  // and the current Id is left alone.
  for (const LanguageKeyPrototype* language : m_Languages)
    if (language->LanguageKey == Language::Current()) return ChangeLanguage(*language);
}

void LanguageManager::ChangeLanguage(const LanguageKeyPrototype& language) {
  SettingUtil::SetPlayerLanguage(language.Id);
  m_CurLanguageKeyID = language.Id;
  Language::SetCurrent(language.LanguageKey);  // whoever hears of it asks which one it is
}

const LanguageKeyPrototype* LanguageManager::CurLangeageProto() const {
  return FindLanguage(m_CurLanguageKeyID);
}

std::string LanguageManager::GetLanguageName(int lanId) {
  const LanguageKeyPrototype* language = FindLanguage(lanId);
  return language ? language->ShowText : "";
}

MANAGER(LanguageManager)

}  // namespace game
