#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The chests that are for sale. Nothing takes their price: the server doesn't know of them.
class UnitStoreDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> GachaChestGrid;
  engine::Ref<engine::SceneObject> StoreChestEntryTemplate;
  FIELDS(AbstractDialog, GachaChestGrid, StoreChestEntryTemplate)

  void Refresh() override;
};

}  // namespace game
