/*
 * Defines the three tables of the endless mode and picks the rewards of a player group from their
 * rows. Both RewardsOfGroup overloads go through one template, since the two row types have the
 * same reward fields.
 */
#include "data/DesignTable.h"
#include "features/longwayround/EndLessModePrototype.h"
#include "features/longwayround/EndLessModeRankPrototype.h"
#include "features/longwayround/EndLessModeRewardPrototype.h"

namespace game {

DESIGN_TABLE(EndLessModeDatas, "td_endless_mode_data", EndLessId, Refuse)
DESIGN_TABLE(EndLessModeRankDatas, "td_endless_mode_rank_data", Id, Refuse)
DESIGN_TABLE(EndLessRewardsModeDatas, "td_endless_mode_reward_data", Id, Refuse)

template <class Row>
static const std::vector<int>& RewardsIn(const Row& row, int group) {
  const std::vector<int>* groups[] = {&row.Rewards01, &row.Rewards02, &row.Rewards03,
                                      &row.Rewards04, &row.Rewards05, &row.Rewards06};
  // Static, because the function returns a reference; groups outside 1 to 6 get this empty list.
  static const std::vector<int> none;
  if (group < 1 || group > static_cast<int>(std::size(groups))) return none;
  const std::vector<int>& own = *groups[group - 1];
  // Group 6 with an empty Rewards06 gets Rewards05, but an empty Rewards03 stays empty for group
  // 3.
  return own.empty() && group == 6 ? row.Rewards05 : own;
}

const std::vector<int>& RewardsOfGroup(const EndLessModeRewardPrototype& row, int group) {
  return RewardsIn(row, group);
}

const std::vector<int>& RewardsOfGroup(const EndLessModeRankPrototype& row, int group) {
  return RewardsIn(row, group);
}

}  // namespace game
