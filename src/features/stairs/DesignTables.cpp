/*
 * Defines the tables for the floors of the stairs and their timed rewards, both keyed by Id.
 */
#include "data/DesignTable.h"
#include "features/stairs/TowerChallengeBattlePrototype.h"
#include "features/stairs/TowerChallengeRewardPrototype.h"

namespace game {

DESIGN_TABLE(TowerChallengeBattleDatas, "td_tower_challenge_battle_data", Id, Refuse)
DESIGN_TABLE(TowerChallengeRewardDatas, "td_tower_challenge_reward_data", Id, Refuse)

}  // namespace game
