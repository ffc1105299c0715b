/*
 * Lets the player pick a language and applies it when he continues. Each option hands a click to
 * the dialog's Choose, which remembers the language and draws the options again so that the mark
 * moves. Until OnContinueButtonPress runs, the choice exists in m_Chosen alone.
 */
#include "features/settings/LanguageSettingDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "settings/LanguageKeyPrototype.h"
#include "settings/LanguageManager.h"

namespace game {

namespace {

class LanguageOption final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> languageLabel;
  engine::Ref<engine::SceneObject> Chosen;
  FIELDS(Component, languageLabel, Chosen)

  void Init(const LanguageKeyPrototype& language, bool isChosen) {
    m_Language = &language;
    languageLabel->SetText(language.ShowText);
    Chosen->SetActive(isChosen);
  }
  // Looks for the dialog among its parents, so an option has to sit below it. Init must have run
  // before, as m_Language is null until then.
  void OnClick() { Host()->FindInParents<LanguageSettingDialog>()->Choose(*m_Language); }
  METHODS(Component, OnClick)

 private:
  const LanguageKeyPrototype* m_Language = nullptr;
};

REGISTER(LanguageOption)

}  // namespace

bool LanguageSettingDialog::DoShow() {
  // Set before ShowOptions, which marks the option equal to it.
  m_Chosen = LanguageManager::Instance()->CurLangeageProto();
  ShowOptions();
  return AbstractDialog::DoShow();
}

void LanguageSettingDialog::ShowOptions() {
  optionsGrid->Show(LanguageManager::Instance()->Languages(), LanguageOptionTemplate,
                    [this](LanguageOption& option, const LanguageKeyPrototype* language) {
                      // Compares addresses, not contents: both pointers come from LanguageManager.
                      option.Init(*language, language == m_Chosen);
                    });
}

void LanguageSettingDialog::Choose(const LanguageKeyPrototype& language) {
  m_Chosen = &language;
  ShowOptions();
}

void LanguageSettingDialog::OnContinueButtonPress() {
  LanguageManager& languages = *LanguageManager::Instance();
  // Without a choice, or with the current language chosen again, nothing changes and the dialog
  // just closes.
  if (m_Chosen && m_Chosen != languages.CurLangeageProto()) languages.ChangeLanguage(*m_Chosen);
  CloseDialog();
}

REGISTER(LanguageSettingDialog)

}  // namespace game
