/*
 * Shows the quests as cells in a grid and passes the player's taps on to QuestTracking. Refresh
 * brings in the new day's quests if they are due, then builds a cell for each filled slot; a cell
 * keeps only its slot number and looks the quest up again whenever it needs it. After a claim,
 * skip, reveal or purchase the dialog is asked to refresh, so that the cells match the slots
 * again. Prices are checked here, before the tracking is called, because the tracking itself does
 * not ask for them.
 */
#include "features/older/quests/QuestsDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/older/RewardIconQuantityPair.h"
#include "features/older/chests/RewardRevealDialog.h"
#include "features/older/quests/QuestTaskPrototype.h"
#include "features/older/quests/QuestTracking.h"
#include "features/oldmaps/RewardPoolInfo.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "settings/I18NManager.h"
#include "startup/GameManager.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

QuestTracking& Tracking() {
  return PlayerData::Get().Record<QuestTracking>();
}

// One quest's cell. Init must be given a slot that holds a quest, as it reads the quest without a
// check; QuestsDialog::Refresh leaves the empty slots out.
class QuestItemComponent final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> TaskIcon;
  engine::Ref<engine::Localizer> TitleLabel;
  engine::Ref<engine::ui::Label> DescriptionLabel;
  engine::Ref<engine::ui::ProgressBar> ProgressBar;
  engine::Ref<engine::ui::Label> ProgressLabel;
  engine::Ref<engine::ui::Grid> RewardGrid;
  engine::Ref<engine::SceneObject> RewardTemplate, ClaimButton, SkipButton, QuestCompletedPanel, RevealButton;
  engine::Ref<CostCell> SkipCost, RevealCost;
  FIELDS(Component, TaskIcon, TitleLabel, DescriptionLabel, ProgressBar, ProgressLabel, RewardGrid,
         RewardTemplate, ClaimButton, SkipButton, QuestCompletedPanel, RevealButton, SkipCost, RevealCost)

  void Init(int slot) {
    m_Slot = slot;
    const AbstractQuestTask& quest = *Tracking().DailyTasks[slot];
    // Progress may run past the goal: 12 of 10 is shown as 10 / 10 with a full bar. The max below
    // keeps a quantity of 0 from dividing by zero.
    const int quantity = quest.Quantity(), done = std::min(quest.Progress, quantity);
    TaskIcon->SetSpriteName(quest.Prototype.IconTemplate);
    TitleLabel->SetTerm(quest.Prototype.Title);
    // Set before the description is fetched, so that the text can name this quest's quantity. The
    // token is shared by the cells, so each sets its own anew.
    I18NManager::SetToken("quantity", engine::ToText(quantity));
    DescriptionLabel->SetText(GameManager::GetText(quest.Prototype.Description));
    ProgressBar->SetValue(static_cast<float>(done) / static_cast<float>(std::max(quantity, 1)));
    ProgressLabel->SetText(engine::Format("{0} / {1}", done, quantity));
    RewardGrid->Show(quest.Rewards, RewardTemplate, [](RewardIconQuantityPair& pair, const auto& reward) {
      pair.Init(reward->RewardType, reward->RewardAmount, reward->RewardArg);
    });
    ClaimButton->SetActive(quest.Claimable());
    const auto& settings = GameConfig::Get().PlayerQuests;
    // A claimed quest shows one of two things: the panel that it is completed or, where the
    // setting allows it, the button for another quest at once.
    QuestCompletedPanel->SetActive(quest.Claimed && !settings.CanForceRevealFinishedQuest);
    RevealButton->SetActive(quest.Claimed && settings.CanForceRevealFinishedQuest);
    RevealCost->SetData(Tracking().RevealCost());
    SkipButton->SetActive(quest.Active() && quest.Prototype.Skippable && settings.SkipQuestEnabled);
    SkipCost->SetData(Tracking().GetSkippingCost(slot));
  }

  void OnClaim() {
    // Copied before the claim, which may put another quest with other rewards into the slot.
    std::vector<RewardUnitStackInfo> cards;
    for (const auto& reward : Tracking().DailyTasks[m_Slot]->Rewards)
      if (const UnitPrototype* unit = reward->GetRewardUnit()) cards.push_back({unit, reward->RewardAmount});
    Tracking().Claim(m_Slot);
    TipDialog::Show("TOAST_QUEST_COLLECTED");
    if (!cards.empty()) DialogManager::PopDialog<RewardRevealDialog>()->SetRewards(cards);
    Host()->FindInParents<QuestsDialog>()->RefreshSoon();
  }
  // At once, where the others wait for the next refresh.
  void OnReveal() {
    // Tell reports what stands in the way of paying, and the quest then stays.
    if (Tracking().RevealCost().WhyNotPay().Tell()) return;
    Tracking().Reveal(m_Slot);
    Host()->FindInParents<QuestsDialog>()->RefreshSoon();
  }
  void OnSkip() {
    // Only asks. Skip runs if the player agrees, and it looks at the price then, not when the
    // question was put.
    DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO,
                                                       "UI_SKIP_QUEST_DESCRIPTION",
                                                       engine::Bind<&QuestItemComponent::Skip>(this));
  }
  METHODS(Component, OnClaim, OnReveal, OnSkip)

 private:
  void Skip() {
    if (Tracking().GetSkippingCost(m_Slot).WhyNotPay().Tell()) return;
    Tracking().Skip(m_Slot);
    Host()->FindInParents<QuestsDialog>()->RefreshSoon();
  }

  int m_Slot = 0;
};

REGISTER(QuestItemComponent)

}  // namespace

bool QuestsDialog::DoShow() {
  // Set before the base class shows the dialog, so that the first Refresh finds it and scrolls;
  // later ones leave the player's position alone.
  m_HasJustOpened = true;
  return AbstractDialog::DoShow();
}

void QuestsDialog::Refresh() {
  QuestTracking& tracking = Tracking();
  // Must come before the slots are gathered, since it changes which quests they hold.
  if (!TimeUtils::IsOneDay(tracking.LastRefresh)) tracking.OnPeriodicRefresh();
  // Slots without a quest get no cell, so a cell's place can differ from its slot: with slot 1
  // empty, slot 2 is the second cell.
  std::vector<int> slots;
  for (int slot = 0; slot < std::ssize(tracking.DailyTasks); ++slot)
    if (tracking.DailyTasks[slot]) slots.push_back(slot);
  Grid->Show(slots, QuestTaskTemplate, [](QuestItemComponent& cell, int slot) { cell.Init(slot); });
  // After the periodic refresh, which sets it to true.
  tracking.HasUnseen = false;
  MoreSpace->SetActive(tracking.CanBuySlot());
  SlotCost->SetData(tracking.BuySlotCost());
  if (std::exchange(m_HasJustOpened, false)) ScrollToNext(slots);
}

void QuestsDialog::ScrollToNext(const std::vector<int>& slots) {
  const auto& quests = Tracking().DailyTasks;
  // Slots here are known to hold a quest. The search runs twice, so that a claimable quest far
  // down still goes before an active one at the top. With neither, the view stays where it is.
  auto next = std::ranges::find_if(slots, [&](int slot) { return quests[slot]->Claimable(); });
  if (next == slots.end())
    next = std::ranges::find_if(slots, [&](int slot) { return quests[slot]->Active(); });
  // The child is found by the place in the list, not by the slot number.
  if (next != slots.end()) View->SpringToShow(Grid->Host()->Child(static_cast<int>(next - slots.begin())));
}

void QuestsDialog::OnBuySlot() {
  if (Tracking().BuySlotCost().WhyNotPay().Tell()) return;
  Tracking().BuySlot();
  TipDialog::Show("UI_TOAST_BUY_QUEST_SLOT");
  RefreshSoon();
}

REGISTER(QuestsDialog)

}  // namespace game
