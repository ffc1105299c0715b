/*
 * Turns a ChallengeReward into a line on the screen, and a ranking band into text.
 */
#include "features/challenges/ChallengeReward.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"

namespace game {

std::string RankText(const std::vector<int>& rankPercent) {
  if (rankPercent.size() == 1) return engine::ToText(rankPercent[0]);
  if (rankPercent.empty()) return "";
  // The first bound is in tenths of a percent and gets no sign; the % format multiplies the second
  // by 100 itself. So {10, 50} becomes "1 – 5%".
  return engine::Format("{0:0.#} – {1:0.#%}", rankPercent[0] / 10.0, rankPercent[1] / 1000.0);
}

void ChallengeRewardRow::FillItem(const std::vector<ChallengeReward>& rewards, int index) {
  using enum ChallengeReward::State;
  const ChallengeReward& reward = rewards[index];
  m_Claim = reward.Claim;
  // OnShow has the paper, but neither check nor button.
  Paper->SetActive(reward.Now != NotYet);
  Ahead->SetActive(reward.Now == NotYet);
  Check->SetActive(reward.Now == Taken);
  ClaimButton->SetActive(reward.Now == Claimable);
  // Goes by Level alone; a text doesn't hide the shield.
  Shield->SetActive(reward.Level > 0);
  Level->SetText(engine::ToText(reward.Level));
  engine::ApplyStyle(*For, reward.Now == NotYet ? "Title46" : "Title46Plain");
  For->SetText(reward.Text);
  BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(reward.Rewards), "UI/SmallItemCell");
}

REGISTER(ChallengeRewardRow)

}  // namespace game
