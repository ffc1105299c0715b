#include "data/DesignTable.h"
#include "features/familymatters/CampChallengeBattlePrototype.h"
#include "features/familymatters/CampChallengePrototype.h"

namespace game {

DESIGN_TABLE(CampChallengeBattleDatas, "td_camp_challenge_battle_data", Id, Refuse)
DESIGN_TABLE(CampChallengeDatas, "td_camp_challenge_data", Id, Refuse)

const CampChallengeBattlePrototype* FindCampChallengeBattlePrototype(int race, int floor) {
  return CampChallengeBattleDatas.FindFirst([&](const CampChallengeBattlePrototype& battle) {
    return battle.Race == race && battle.Floor == floor;
  });
}

}  // namespace game
