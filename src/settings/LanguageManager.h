#pragma once

#include <string>
#include <vector>

#include "foundation/Singleton.h"

namespace game {

struct LanguageKeyPrototype;

// The language in which the player reads the game, out of those in the design table. Its texts are found
// through engine::Language.
class LanguageManager final : public Singleton<LanguageManager> {
 public:
  // Once the design tables are there: applies the player's choice, or else the device's language.
  void Init();
  void ChangeLanguage(const LanguageKeyPrototype& language);

  // Those that are offered, in the order of the lists.
  const std::vector<const LanguageKeyPrototype*>& Languages() const { return m_Languages; }
  // 0 and none while it is not known.
  int CurLanguageKeyID() const { return m_CurLanguageKeyID; }
  const LanguageKeyPrototype* CurLangeageProto() const;
  // As the language calls itself; "" for an unknown one.
  static std::string GetLanguageName(int lanId);

 private:
  std::vector<const LanguageKeyPrototype*> m_Languages;
  int m_CurLanguageKeyID = 0;
};

}  // namespace game
