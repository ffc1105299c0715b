#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class TabStrip;

// The shop with all its groups side by side, each on a shelf.
class ShopDialog final : public AbstractDialog {
 public:
  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Table> Shelves;
  engine::Ref<engine::SceneObject> ShelfTemplate;
  FIELDS(AbstractDialog, Tabs, View, Shelves, ShelfTemplate)

  // Moves to the shelf of a group.
  void OnClickTab(int groupId);
  METHODS(AbstractDialog, OnClickTab)

  bool DoShow() override;
  void Refresh() override;
};

}  // namespace game
