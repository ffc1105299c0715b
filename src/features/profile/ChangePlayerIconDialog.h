#pragma once

#include <vector>

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class TabStrip;

// The tabs of the window.
enum class PlyaerIconBtnType { Icon = 1, Avatar };

// The player chooses his face, and the frame around it.
class ChangePlayerIconDialog final : public AbstractDialog {
 public:
  // The faces that he may have.
  void SetData(std::vector<int> iconIds);
  void OnChangeSelect(int id);

  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Grid> Items;
  engine::Ref<engine::SceneObject> ItemTemplate;
  FIELDS(AbstractDialog, Tabs, View, Items, ItemTemplate)

  void OnTab(int type);
  void OnClickYesBtn();
  METHODS(AbstractDialog, OnTab, OnClickYesBtn)

  void Refresh() override;
  // Some frames are his for a time only.
  bool IsTimed() const override { return true; }

 private:
  void ShowFaces();
  void ShowFrames();

  PlyaerIconBtnType m_CurrentIconType = PlyaerIconBtnType::Icon;
  std::vector<int> m_IconDatas;
  int m_CurIconId = 0, m_CurAvatarId = 0;  // chosen so far
};

}  // namespace game
