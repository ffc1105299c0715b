#pragma once

#include "engine/ui/Widgets.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

// What there is for a step of a challenge, for a place in its ranking, or for taking part.
struct ChallengeReward {
  enum class State { NotYet, Claimable, Taken, OnShow };
  int Level = 0;     // stands on a shield, unless there is a text
  std::string Text;  // what it is for
  std::vector<int> Rewards;
  State Now = State::OnShow;
  engine::Callback<> Claim;
};

// "3", or "1 – 5%" of a band in tenths of a percent.
std::string RankText(const std::vector<int>& rankPercent);

// Its line in a list: from the template "Challenges/Reward".
class ChallengeRewardRow final : public LoopGridBaseItem<ChallengeReward> {
 public:
  engine::Ref<engine::SceneObject> Paper, Shield, Check, Ahead, ClaimButton;
  engine::Ref<engine::ui::Label> Level, For;
  engine::Ref<engine::ui::Grid> Rewards;
  FIELDS(Component, Paper, Shield, Check, Ahead, ClaimButton, Level, For, Rewards)

  void FillItem(const std::vector<ChallengeReward>& rewards, int index) override;

  void OnClaim() { m_Claim(); }
  METHODS(Component, OnClaim)

 private:
  engine::Callback<> m_Claim;
};

}  // namespace game
