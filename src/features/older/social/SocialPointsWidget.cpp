/*
 * Counts social points up on a bar towards the next reward and swaps the bar for the claim button
 * once the points suffice. Show picks the reward into m_Next and starts CountUp, which redraws
 * through ShowPoints frame by frame. Claiming leads back into Show, so the following reward takes
 * its place.
 */
#include "features/older/social/SocialPointsWidget.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "features/older/chests/GachaTracking.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/social/SocialRewardPrototype.h"
#include "ui/DialogManager.h"

namespace game {

void SocialPointsWidget::Show(int before, int points) {
  m_Next = FindNextSocialReward(before, m_Claimed);
  StopAllRoutines();
  Bar->Host()->SetActive(true);
  Claim->SetActive(false);
  ShowPoints(static_cast<float>(before));
  StartRoutine(CountUp(before, points));
}

void SocialPointsWidget::ShowPoints(float points) {
  // With no reward left there is nothing to divide by: the label shows the bare number and the bar
  // stays full.
  const int needed = m_Next ? m_Next->SpForReward : 0;
  Count->SetText(needed > 0 ? engine::Format("{0:N0} / {1:N0}", std::lround(points), needed)
                            : engine::Format("{0:N0}", std::lround(points)));
  Bar->SetValue(needed > 0 ? points / static_cast<float>(needed) : 1);
}

engine::Routine SocialPointsWidget::CountUp(int before, int points) {
  constexpr float pause = 0.5f, perPoint = 0.05f, shortest = 0.5f, longest = 2;
  if (before < points) {
    co_await engine::RealSeconds(pause);
    // 20 points take 0.05 * 20 = 1 second; 4 would take 0.2 and get 0.5, 100 would take 5 and get
    // 2.
    const float seconds = std::clamp(perPoint * static_cast<float>(points - before), shortest, longest);
    const double begin = engine::Clock::RealTime();
    for (float part = 0; part < 1; co_await engine::NextFrame()) {
      part = std::min(static_cast<float>(engine::Clock::RealTime() - begin) / seconds, 1.f);
      ShowPoints(std::lerp(static_cast<float>(before), static_cast<float>(points), part));
    }
  }
  if (!m_Next || points < m_Next->SpForReward) co_return;
  co_await engine::RealSeconds(pause);
  Bar->Host()->SetActive(false);
  Claim->SetActive(true);
}

void SocialPointsWidget::BTN_ClaimReward() {
  const SocialRewardPrototype& reward = *m_Next;
  // Has to come before Show, which searches from this reward's own threshold and would find it
  // again.
  m_Claimed.push_back(reward.Id);
  if (const ChestPrototype* chest = RewardChestUtils::PickChest(reward.Chests))
    DialogManager::ForceDialog<RewardChestOpenDialog>()->CreateChest(*chest);
  Show(reward.SpForReward, reward.SpForReward);
}

REGISTER(SocialPointsWidget)

}  // namespace game
