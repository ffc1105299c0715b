/*
 * Defines the tables of the challenge modes, each with its sheet and the field that is its key,
 * and the searches that a key alone can't answer. Camp and funny battles are found by two fields
 * together, and rewards by the number of their group.
 */
#include "data/DesignTable.h"
#include "features/challenges/BossLevelPrototype.h"
#include "features/challenges/BossRankPrototype.h"
#include "features/challenges/CampChallengeBattlePrototype.h"
#include "features/challenges/CampChallengePrototype.h"
#include "features/challenges/DailyPvePrototype.h"
#include "features/challenges/EndLessModePrototype.h"
#include "features/challenges/EndLessModeRankPrototype.h"
#include "features/challenges/EndLessModeRewardPrototype.h"
#include "features/challenges/FunnyChallengeBattlePrototype.h"
#include "features/challenges/FunnyChallengePrototype.h"
#include "features/challenges/FunnyTaskPrototype.h"
#include "features/challenges/TowerChallengeBattlePrototype.h"
#include "features/challenges/TowerChallengeRewardPrototype.h"

namespace game {

DESIGN_TABLE(BossLevelDatas, "td_boss_level_data", BossId, Refuse)
DESIGN_TABLE(BossRankDatas, "td_boss_rank_data", Id, Refuse)
DESIGN_TABLE(CampChallengeBattleDatas, "td_camp_challenge_battle_data", Id, Refuse)
DESIGN_TABLE(CampChallengeDatas, "td_camp_challenge_data", Id, Refuse)
DESIGN_TABLE(DailyPveDatas, "td_daily_pve_data", Id, Refuse)
DESIGN_TABLE(EndLessModeDatas, "td_endless_mode_data", EndLessId, Refuse)
DESIGN_TABLE(EndLessModeRankDatas, "td_endless_mode_rank_data", Id, Refuse)
DESIGN_TABLE(EndLessRewardsModeDatas, "td_endless_mode_reward_data", Id, Refuse)
DESIGN_TABLE(FunnyChallengeBattleDatas, "td_funny_challenge_battle_data", Id, Refuse)
DESIGN_TABLE(FunnyChallengeDatas, "td_funny_challenge_data", Id, Refuse)
DESIGN_TABLE(FunnyTaskBattleDatas, "td_funny_task_data", Id, Refuse)
DESIGN_TABLE(TowerChallengeBattleDatas, "td_tower_challenge_battle_data", Id, Refuse)
DESIGN_TABLE(TowerChallengeRewardDatas, "td_tower_challenge_reward_data", Id, Refuse)

template <class Row>
static const std::vector<int>& RewardsIn(const Row& row, int group) {
  // Pointers, so that the chosen list is handed out by reference and not copied.
  const std::vector<int>* groups[] = {&row.Rewards01, &row.Rewards02, &row.Rewards03,
                                      &row.Rewards04, &row.Rewards05, &row.Rewards06};
  // Static, because the reference returned must outlive the call.
  static const std::vector<int> none;
  // Groups count from 1: both 0 and 7 end here with an empty list.
  if (group < 1 || group > static_cast<int>(std::size(groups))) return none;
  const std::vector<int>& own = *groups[group - 1];
  // Only the sixth group has a stand-by: when Rewards06 is empty, group 6 gets what group 5 gets.
  // An empty Rewards03 stays empty.
  return own.empty() && group == 6 ? row.Rewards05 : own;
}

const std::vector<int>& RewardsOfGroup(const EndLessModeRewardPrototype& row, int group) {
  return RewardsIn(row, group);
}

const std::vector<int>& RewardsOfGroup(const EndLessModeRankPrototype& row, int group) {
  return RewardsIn(row, group);
}

// Goes through the rows, as the table's key is Id. Null when no row has both the race and the
// floor.
const CampChallengeBattlePrototype* FindCampChallengeBattlePrototype(int race, int floor) {
  return CampChallengeBattleDatas.FindFirst([&](const CampChallengeBattlePrototype& battle) {
    return battle.Race == race && battle.Floor == floor;
  });
}

const FunnyChallengeBattlePrototype* FinFunnyChallengeBattlePrototype(int challenge, int floor) {
  // 0 means no challenge, so it finds nothing, whatever the rows hold.
  if (challenge == 0) return nullptr;
  return FunnyChallengeBattleDatas.FindFirst([&](const FunnyChallengeBattlePrototype& battle) {
    return battle.Type == challenge && battle.Floor == floor;
  });
}

// The rows for all floors of a challenge. The pointers lead into the table; the rows aren't
// copied.
std::vector<const FunnyChallengeBattlePrototype*> FinFunnyChallengeBattlePrototypeList(int challenge) {
  if (challenge == 0) return {};
  return FunnyChallengeBattleDatas.FindAll(
      [&](const FunnyChallengeBattlePrototype& battle) { return battle.Type == challenge; });
}

}  // namespace game
