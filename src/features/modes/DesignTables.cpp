/*
 * Sets up the design tables of the challenge modes, tying a table object to its data name and key
 * field, and answers searches that the key can't. Those searches go by a pair such as race and
 * floor, or by challenge alone, and test rows with a predicate. They hand out const pointers to
 * rows, so callers read them but don't own them.
 */
#include "data/DesignTable.h"
#include "features/modes/BossLevelPrototype.h"
#include "features/modes/BossRankPrototype.h"
#include "features/modes/CampChallengeBattlePrototype.h"
#include "features/modes/CampChallengePrototype.h"
#include "features/modes/EndLessModePrototype.h"
#include "features/modes/EndLessModeRankPrototype.h"
#include "features/modes/EndLessModeRewardPrototype.h"
#include "features/modes/FunnyChallengeBattlePrototype.h"
#include "features/modes/FunnyChallengePrototype.h"
#include "features/modes/FunnyTaskPrototype.h"
#include "features/modes/TowerChallengeBattlePrototype.h"
#include "features/modes/TowerChallengeRewardPrototype.h"

namespace game {

DESIGN_TABLE(BossLevelDatas, "td_boss_level_data", BossId, Refuse)
DESIGN_TABLE(BossRankDatas, "td_boss_rank_data", Id, Refuse)
DESIGN_TABLE(CampChallengeBattleDatas, "td_camp_challenge_battle_data", Id, Refuse)
DESIGN_TABLE(CampChallengeDatas, "td_camp_challenge_data", Id, Refuse)
DESIGN_TABLE(EndLessModeDatas, "td_endless_mode_data", EndLessId, Refuse)
DESIGN_TABLE(EndLessModeRankDatas, "td_endless_mode_rank_data", Id, Refuse)
DESIGN_TABLE(EndLessRewardsModeDatas, "td_endless_mode_reward_data", Id, Refuse)
DESIGN_TABLE(FunnyChallengeBattleDatas, "td_funny_challenge_battle_data", Id, Refuse)
DESIGN_TABLE(FunnyChallengeDatas, "td_funny_challenge_data", Id, Refuse)
DESIGN_TABLE(FunnyTaskBattleDatas, "td_funny_task_data", Id, Refuse)
DESIGN_TABLE(TowerChallengeBattleDatas, "td_tower_challenge_battle_data", Id, Refuse)
DESIGN_TABLE(TowerChallengeRewardDatas, "td_tower_challenge_reward_data", Id, Refuse)

const CampChallengeBattlePrototype* FindCampChallengeBattlePrototype(int race, int floor) {
  // The lambda captures by reference, which is fine as it is used within this call.
  return CampChallengeBattleDatas.FindFirst([&](const CampChallengeBattlePrototype& battle) {
    return battle.Race == race && battle.Floor == floor;
  });
}

const FunnyChallengeBattlePrototype* FinFunnyChallengeBattlePrototype(int challenge, int floor) {
  // Challenge 0 means no challenge here, so it gets null without a search, even if a row had Type
  // 0.
  if (challenge == 0) return nullptr;
  return FunnyChallengeBattleDatas.FindFirst([&](const FunnyChallengeBattlePrototype& battle) {
    return battle.Type == challenge && battle.Floor == floor;
  });
}

std::vector<const FunnyChallengeBattlePrototype*> FinFunnyChallengeBattlePrototypeList(int challenge) {
  // The same rule as in the search for a single battle: challenge 0 gives an empty list, not the
  // rows of Type 0.
  if (challenge == 0) return {};
  return FunnyChallengeBattleDatas.FindAll(
      [&](const FunnyChallengeBattlePrototype& battle) { return battle.Type == challenge; });
}

}  // namespace game
