#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class UILoopTitleGrid;

// What somebody large has left behind: for each size, once.
class BossBattleActivityKillRewardDialog final : public AbstractDialog {
 public:
  engine::Ref<UILoopTitleGrid> Rewards;
  FIELDS(AbstractDialog, Rewards)

  void OnEnable() override;
  void Refresh() override;

 private:
  bool m_IsNew = true;  // it opens where there is something to claim
};

}  // namespace game
