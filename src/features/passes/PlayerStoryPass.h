#pragma once

#include "features/passes/PassRewards.h"

class StoryBattleTokenInfo;

namespace game {

struct StoryPassPrototype;

enum class StoryPassState { CanBuy, HasRecharge, OutOfTime, ReceiveAll };

// Rewards for stages of the story, in one stage of the pass after the other:
// PlayerData::Get().Record<PlayerStoryPass>().
struct PlayerStoryPass : PassRewards {
  static constexpr int Product = 9997;  // the second row, here and in the pass for levels

  int Stage = 0;        // of the pass
  int64_t EndTime = 0;  // until then it is for sale, by the server's clock in milliseconds

  void Load(const ::StoryBattleTokenInfo& pass);

  StoryPassState MyStoryPassState() const;
  // Of the present stage.
  std::vector<const StoryPassPrototype*> Steps() const;
  PrizeState GetRewardState(const StoryPassPrototype& step, bool isAdvance) const;
  bool IsHasRewardCanGet() const;
};

}  // namespace game
