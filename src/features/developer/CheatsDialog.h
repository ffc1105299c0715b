#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// What developers switch on for all battles to come. It counts once the dialog is closed.
class CheatsDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> Flags, Actions;
  engine::Ref<engine::ui::Toggle> CollectBattleStatistic;
  engine::Ref<engine::ui::Label> ServerTimeLabel;
  FIELDS(AbstractDialog, Flags, Actions, CollectBattleStatistic, ServerTimeLabel)

  bool DoShow() override;
  void DoHide() override;
};

}  // namespace game
