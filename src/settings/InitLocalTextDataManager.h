#pragma once

#include <vector>

#include "foundation/Singleton.h"
#include "settings/DownLoadLanguagePrototype.h"
#include "settings/LanguageKeyPrototype.h"

namespace game {

// The texts that the player reads before the data of the game is there: updates, consent, downloads. They
// come with the program.
class InitLocalTextDataManager final : public Singleton<InitLocalTextDataManager> {
 public:
  // In the player's language, or else the device's, or else English. The language becomes the player's
  // choice.
  const DownLoadLanguagePrototype& GetCurPrototype();

  // Has everything else that is read until then take this language, too.
  void ApplyLanguage();

  // Reads them again.
  void OnReloadDownLoadText();

  void OnCreate() override;

 private:
  const LanguageKeyPrototype* FindLanguage() const;

  std::vector<LanguageKeyPrototype> m_Languages;
  std::map<int, DownLoadLanguagePrototype> m_Texts;  // by language
};

}  // namespace game
