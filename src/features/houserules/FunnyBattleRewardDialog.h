#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class UILoopTitleGrid;

// What House Rules bring for taking part. The server hands it out with the rewards of the battles.
class FunnyBattleRewardDialog final : public AbstractDialog {
 public:
  engine::Ref<UILoopTitleGrid> Rewards;
  FIELDS(AbstractDialog, Rewards)

  void Refresh() override;
};

}  // namespace game
