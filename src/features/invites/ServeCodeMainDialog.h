#pragma once

#include "engine/core/EnumTable.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class TabStrip;
class UILoopTitleGrid;

// The tabs: for those who have a friend's code, and for those who give their own away.
ENUM(ServeCodeTaskBtnType, Node, BuildCode, MyServeCode);

// Invite codes, and the tasks of both sides.
class ServeCodeMainDialog final : public AbstractDialog {
 public:
  void OnInit();

  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::Localizer> CodeTitle;
  engine::Ref<engine::ui::TextInput> Input;
  engine::Ref<engine::ui::Label> Code;  // the player's own, or the one that he has entered
  engine::Ref<engine::SceneObject> Enter, Copy;
  engine::Ref<UILoopTitleGrid> Tasks;
  FIELDS(AbstractDialog, Tabs, CodeTitle, Input, Code, Enter, Copy, Tasks)

  void OnTab(int type);
  void OnEnter();
  void OnCopy();
  METHODS(AbstractDialog, OnTab, OnEnter, OnCopy)

  void OnStart() override;
  void Refresh() override;
};

}  // namespace game
