#pragma once

#include <vector>

#include "engine/ui/Widgets.h"
#include "model/RewardManager.h"
#include "ui/AbstractDialog.h"

namespace game {

// What the player has won, in a cell for each reward. RewardManager opens it; a preview may, too.
class RewardDialog final : public AbstractDialog {
 public:
  void SetData(const std::vector<RewardData>& rewards, RewardDisplay display = {});

  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::SceneObject> ItemTemplate;
  engine::Ref<engine::Localizer> Title;
  FIELDS(AbstractDialog, Rewards, ItemTemplate, Title)

  void OnCloseDialog();
  METHODS(AbstractDialog, OnCloseDialog)

  void OnBackPressed() override { OnCloseDialog(); }
  // However it closes, the one who waits for it goes on.
  void DoHide() override;

 private:
  engine::Callback<> m_OnFinish;
  double m_MayCloseAt = 0;  // in game time
};

}  // namespace game
