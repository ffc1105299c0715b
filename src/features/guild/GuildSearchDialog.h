#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class UILoopTitleGrid;

// Where a player without a guild finds one, or decides to found his own.
class GuildSearchDialog final : public AbstractDialog {
 public:
  void SetData();

  engine::Ref<engine::ui::TextInput> SearchContent;
  engine::Ref<engine::ui::PopupList> Languages;
  engine::Ref<UILoopTitleGrid> Guilds;
  engine::Ref<engine::SceneObject> EmptyNode;
  engine::Ref<engine::ui::Label> Speech;
  engine::Ref<engine::ui::Button> Found;
  engine::Ref<engine::Localizer> FromLevel;  // which it takes to found one
  FIELDS(AbstractDialog, SearchContent, Languages, Guilds, EmptyNode, Speech, Found, FromLevel)

  void OnClickSearchBtn();
  void OnClickSuggestBtn();
  void OnClickCreateBtn();
  METHODS(AbstractDialog, OnClickSearchBtn, OnClickSuggestBtn, OnClickCreateBtn)

  std::string HudTemplateName() const override { return "GuildCommonDialogTopHud"; }
  void OnStart() override;
  void Refresh() override;

 private:
  void OnFliterLanguage(const std::string&);
  void OnFound();

  int m_ShownLanguage = -1;  // out of those that were found
  bool m_HasLooked = false;
};

}  // namespace game
