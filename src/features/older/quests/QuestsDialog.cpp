#include "features/older/quests/QuestsDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/older/RewardIconQuantityPair.h"
#include "features/older/quests/QuestTaskPrototype.h"
#include "features/older/quests/QuestTracking.h"
#include "model/PlayerData.h"
#include "model/RewardPoolInfo.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

QuestTracking& Tracking() {
  return PlayerData::Get().Record<QuestTracking>();
}

class QuestItemComponent final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> TaskIcon;
  engine::Ref<engine::Localizer> TitleLabel;
  engine::Ref<engine::ui::ProgressBar> ProgressBar;
  engine::Ref<engine::ui::Label> ProgressLabel;
  engine::Ref<engine::ui::Grid> RewardGrid;
  engine::Ref<engine::SceneObject> RewardTemplate, ClaimButton, SkipButton, QuestCompletedPanel;
  engine::Ref<CostCell> SkipCost;
  FIELDS(Component, TaskIcon, TitleLabel, ProgressBar, ProgressLabel, RewardGrid, RewardTemplate, ClaimButton,
         SkipButton, QuestCompletedPanel, SkipCost)

  void Init(int slot) {
    m_Slot = slot;
    const AbstractQuestTask& quest = *Tracking().DailyTasks[slot];
    const int quantity = quest.Quantity(), done = std::min(quest.Progress, quantity);
    TaskIcon->SetSpriteName(quest.Prototype.IconTemplate);
    TitleLabel->SetTerm(quest.Prototype.Title);
    ProgressBar->SetValue(static_cast<float>(done) / static_cast<float>(std::max(quantity, 1)));
    ProgressLabel->SetText(engine::Format("{0} / {1}", done, quantity));
    RewardGrid->Show(quest.Rewards, RewardTemplate, [](RewardIconQuantityPair& pair, const auto& reward) {
      pair.Init(reward->RewardType, reward->RewardAmount, reward->RewardArg);
    });
    ClaimButton->SetActive(quest.Claimable());
    QuestCompletedPanel->SetActive(quest.Claimed);
    SkipButton->SetActive(quest.Active() && quest.Prototype.Skippable &&
                          GameConfig::Get().PlayerQuests.SkipQuestEnabled);
    SkipCost->SetData(Tracking().GetSkippingCost(slot));
  }

  void OnClaim() {
    Tracking().Claim(m_Slot);
    TipDialog::Show("TOAST_QUEST_COLLECTED");
    Host()->FindInParents<QuestsDialog>()->RefreshSoon();
  }
  void OnSkip() {
    DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO,
                                                       "UI_SKIP_QUEST_DESCRIPTION",
                                                       engine::Bind<&QuestItemComponent::Skip>(this));
  }
  METHODS(Component, OnClaim, OnSkip)

 private:
  void Skip() {
    if (!Tracking().GetSkippingCost(m_Slot).CanPay(WhenShort::Tell)) return;
    Tracking().Skip(m_Slot);
    Host()->FindInParents<QuestsDialog>()->RefreshSoon();
  }

  int m_Slot = 0;
};

REGISTER(QuestItemComponent)

}  // namespace

void QuestsDialog::Refresh() {
  QuestTracking& tracking = Tracking();
  if (std::ranges::count(tracking.DailyTasks, nullptr) == std::ssize(tracking.DailyTasks))
    tracking.OnPeriodicRefresh();
  std::vector<int> slots;
  for (int slot = 0; slot < std::ssize(tracking.DailyTasks); ++slot)
    if (tracking.DailyTasks[slot]) slots.push_back(slot);
  Grid->Show(slots, QuestTaskTemplate, [](QuestItemComponent& cell, int slot) { cell.Init(slot); });
}

REGISTER(QuestsDialog)

}  // namespace game
