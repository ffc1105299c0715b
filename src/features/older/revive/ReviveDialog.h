#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;

// For some seconds a fallen tower may rise again. It opens in a battle only, and takes nothing for it.
class ReviveDialog final : public AbstractDialog {
 public:
  engine::Callback<> OnSkipRevive;  // the time is over

  engine::Ref<engine::Localizer> Title;
  engine::Ref<CostCell> ReviveCost;
  engine::Ref<engine::ui::ProgressBar> TimeLeft;
  engine::Ref<engine::ui::Grid> Pickups;  // which only the victor keeps
  engine::Ref<engine::SceneObject> PickupTemplate;
  FIELDS(AbstractDialog, Title, ReviveCost, TimeLeft, Pickups, PickupTemplate)

  void OnRevive();
  METHODS(AbstractDialog, OnRevive)

  bool DoShow() override;
  void OnBackPressed() override {}
  void OnUpdate() override;

 private:
  void ShowPickups();

  double m_End = 0;  // in real time: the battle may run faster, or stand
};

}  // namespace game
