#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The chests that are for sale, and what else an older store had. Nothing takes their price: the server
// doesn't know of them.
class UnitStoreDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Grid> GachaChestGrid;
  engine::Ref<engine::SceneObject> StoreChestEntryTemplate;
  FIELDS(AbstractDialog, View, GachaChestGrid, StoreChestEntryTemplate)

  void OnCreate() override;
  bool DoShow() override;
  void Refresh() override;
};

}  // namespace game
