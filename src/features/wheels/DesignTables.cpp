/*
 * Defines the design tables of the wheels and the two lookups that need more than a row's id: the
 * candidates of a slot, and the level row of a wheel.
 */
#include "data/DesignTable.h"
#include "features/wheels/TurntableLevelPrototype.h"
#include "features/wheels/TurntablePrototype.h"
#include "features/wheels/TurntableRewardPrototype.h"

namespace game {

DESIGN_TABLE(TurntableLevelPrototypeDatas, "td_turntable_level_data", Id, Refuse)
DESIGN_TABLE(TurntablePrototypeDatas, "td_turntable_data", Id, Refuse)
DESIGN_TABLE(TurntableRewardPrototypeDatas, "td_turntable_reward_data", Id, Refuse)

const std::vector<TurntableRewardListParam>& TurntableRewardPrototype::CandidatesOf(int slot) const {
  using Row = TurntableRewardPrototype;
  constexpr std::vector<TurntableRewardListParam> Row::*Lists[] = {
      &Row::RewardListC1, &Row::RewardListC2, &Row::RewardListC3, &Row::RewardListC4, &Row::RewardListC5,
      &Row::RewardListC6, &Row::RewardListC7, &Row::RewardListC8, &Row::RewardListC9, &Row::RewardListC10};
  // The caller must pass 1 to 10: slot 1 reads entry 0, RewardListC1, and slot 10 reads entry 9,
  // RewardListC10.
  return this->*Lists[slot - 1];
}

const TurntableLevelPrototype* GetTurntableLevelPrototypeByTypeAndLevel(int type, int level) {
  // The wheel is matched by TowerId; TurntableId in the same row names the reward row instead.
  return TurntableLevelPrototypeDatas.FindFirst(
      [&](const TurntableLevelPrototype& row) { return row.TowerId == type && row.Level == level; });
}

}  // namespace game
