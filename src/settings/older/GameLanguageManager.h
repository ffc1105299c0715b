#pragma once

#include <string>

#include "engine/core/EnumTable.h"

namespace game {

ENUM(ELanguage, INVALID, EN, AR, KO, JA, FR, RU, DE, TR, ES, PT, ZH_CN, ZH_TW, INA, VN, TH, IT, DU, PO, MA);

// The language of the configuration files, and its codes there and at other services. The language that the
// player reads is another one: see LanguageManager.
class GameLanguageManager {
 public:
  static GameLanguageManager& Instance();

  // The stored language, or else the device's.
  void Init();
  static bool IsInit();
  ELanguage CurLan() const { return m_CurrentLan; }
  // Also stores it.
  void SetLan(ELanguage lan);

  bool IsArabic() const { return m_CurrentLan == ELanguage::AR; }
  bool IsChineseLan() const { return m_CurrentLan == ELanguage::ZH_CN || m_CurrentLan == ELanguage::ZH_TW; }
  bool IsSpecialDateFormat() const { return IsChineseLan() || m_CurrentLan == ELanguage::KO; }

  // "en" for what is no language.
  static std::string GetLanShort(ELanguage lan, bool isData);
  static std::string GetAIHelperLanShort(ELanguage lan);
  // INVALID stands for the current language.
  std::string GetTranslateLanShort(ELanguage lan) const;

 private:
  ELanguage m_CurrentLan = ELanguage::EN;
};

}  // namespace game
