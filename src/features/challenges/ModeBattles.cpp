/*
 * Tells for five battle types which row describes a battle. Boss and endless rows do so
 * themselves, while camp, funny and tower rows only name a battle that is then looked up in
 * PvEBattles. The first four lookups are the same as those given to BattleMode for these types, so
 * a change belongs in both places.
 */
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/BattleRows.h"
#include "features/challenges/BossLevelPrototype.h"
#include "features/challenges/CampChallengeBattlePrototype.h"
#include "features/challenges/EndLessModePrototype.h"
#include "features/challenges/FunnyChallengeBattlePrototype.h"
#include "features/challenges/TowerChallengeBattlePrototype.h"

namespace game {

namespace {

using Row = const AbstractBattlePrototype*;

const BattleRows boss(BattleType::Boss,
                      [](const BattleId& id) -> Row { return BossLevelDatas.Find(id.ChapterId); });
const BattleRows endless(BattleType::Endless,
                         [](const BattleId&) -> Row { return EndLessModeDatas.Find(1); });
const BattleRows camp(BattleType::CampChallenge, [](const BattleId& id) -> Row {
  const auto* challenge = FindCampChallengeBattlePrototype(id.ChapterId, id.AreaId);
  return challenge ? PvEBattles.Find(challenge->Battle) : nullptr;
});
const BattleRows funny(BattleType::Funny, [](const BattleId& id) -> Row {
  // Challenge first, then floor: AreaId comes before ChapterId here.
  const auto* challenge = FinFunnyChallengeBattlePrototype(id.AreaId, id.ChapterId);
  return challenge ? PvEBattles.Find(challenge->Battle) : nullptr;
});
const BattleRows tower(BattleType::Tower, [](const BattleId& id) -> Row {
  return PvEBattles.Find(TowerChallengeBattleDatas[id.ChapterId].Battle);
});

}  // namespace

}  // namespace game
