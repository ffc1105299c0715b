#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

class RewardList;

namespace game {

struct RewardData;

struct RewardDisplay {
  bool OpenWnd = true;             // the window with all rewards
  bool OpenObtainHeroWnd = false;  // before it, one for each new card
  std::string TitleTips;           // the window's title, a term
  bool IsThree = false;            // the window offers three times as much
  float ForceShowTime = 0;         // seconds before which the window can't be closed
  engine::Callback<> OnFinish;     // when the player has seen all of it, or there was nothing to see
};

// Where rewards enter the player's model, each by the RewardHandler of its kind:
//   RewardManager::HandleRewardList(reply.rewardlist());
class RewardManager {
 public:
  // The model has all of them before the call returns. Answers those that there are to show.
  static std::shared_ptr<const ::RewardList> HandleRewardList(const ::RewardList& rewards,
                                                              RewardDisplay display = {});
  // For those that the model has already.
  static void Show(const ::RewardList& rewards, RewardDisplay display);

  static std::vector<RewardData> GetRewardData(const ::RewardList& rewards);
  // The previews of some rows of the reward table.
  static std::vector<RewardData> GetRewardDatas(const std::vector<int>& rewardIds);
};

}  // namespace game
