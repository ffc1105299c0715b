#include "data/DesignTable.h"
#include "features/houserules/FunnyChallengeBattlePrototype.h"
#include "features/houserules/FunnyChallengePrototype.h"
#include "features/houserules/FunnyTaskPrototype.h"

namespace game {

DESIGN_TABLE(FunnyChallengeBattleDatas, "td_funny_challenge_battle_data", Id, Refuse)
DESIGN_TABLE(FunnyChallengeDatas, "td_funny_challenge_data", Id, Refuse)
DESIGN_TABLE(FunnyTaskBattleDatas, "td_funny_task_data", Id, Refuse)

const FunnyChallengeBattlePrototype* FinFunnyChallengeBattlePrototype(int challenge, int floor) {
  if (challenge == 0) return nullptr;
  return FunnyChallengeBattleDatas.FindFirst([&](const FunnyChallengeBattlePrototype& battle) {
    return battle.Type == challenge && battle.Floor == floor;
  });
}

std::vector<const FunnyChallengeBattlePrototype*> FinFunnyChallengeBattlePrototypeList(int challenge) {
  if (challenge == 0) return {};
  return FunnyChallengeBattleDatas.FindAll(
      [&](const FunnyChallengeBattlePrototype& battle) { return battle.Type == challenge; });
}

}  // namespace game
