#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class GuildBadgeChoice;

// The player founds a guild of his own: its name, its badge, its flag and its language. It takes an empty
// kettle.
class GuildCreateMainDialog final : public AbstractDialog {
 public:
  void OnInit();

  engine::Ref<engine::ui::TextInput> GuildName;
  engine::Ref<GuildBadgeChoice> Badge;
  engine::Ref<engine::ui::Sprite> Flag, CostIcon;
  engine::Ref<engine::ui::PopupList> Languages;
  engine::Ref<engine::ui::Label> CostCount;
  FIELDS(AbstractDialog, GuildName, Badge, Flag, CostIcon, Languages, CostCount)

  void OnChangeFlagBtnClick();
  void OnCreateBtnClick();
  METHODS(AbstractDialog, OnChangeFlagBtnClick, OnCreateBtnClick)

  std::string HudTemplateName() const override { return "GuildCommonDialogTopHud"; }
  void Refresh() override;

 private:
  void BuyItem();

  int m_Flag = 1;
};

}  // namespace game
