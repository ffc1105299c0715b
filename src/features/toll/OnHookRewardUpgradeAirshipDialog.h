#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class ShipSheet;

// The ship that the player has beside the one that it could become.
class OnHookRewardUpgradeAirshipDialog final : public AbstractDialog {
 public:
  void OnInit() { RefreshSoon(); }

  engine::Ref<ShipSheet> Now, Next;
  engine::Ref<engine::ui::Grid> Prices;
  FIELDS(AbstractDialog, Now, Next, Prices)

  void OnUpgrade();
  METHODS(AbstractDialog, OnUpgrade)

  void Refresh() override;
};

}  // namespace game
