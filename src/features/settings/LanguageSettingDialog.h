#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

struct LanguageKeyPrototype;

// The languages of the game. The chosen one counts when the player goes on, not when he closes the window.
class LanguageSettingDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> optionsGrid;
  engine::Ref<engine::SceneObject> LanguageOptionTemplate;
  FIELDS(AbstractDialog, optionsGrid, LanguageOptionTemplate)

  void OnContinueButtonPress();
  METHODS(AbstractDialog, OnContinueButtonPress)

  bool DoShow() override;
  void Choose(const LanguageKeyPrototype& language);

 private:
  void ShowOptions();

  const LanguageKeyPrototype* m_Chosen = nullptr;
};

}  // namespace game
