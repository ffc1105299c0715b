/*
 * Shows the level and stars a battle is meant for, or hides the line when its mode doesn't give
 * exactly these two numbers.
 */
#include "features/challenges/MeantFor.h"

#include "battle/modes/BattleMode.h"
#include "engine/text/Localizer.h"

namespace game {

void ShowMeantFor(engine::Localizer& line, const BattleId& battle) {
  const auto meantFor = BattleMode::Of(battle.Type).MeantFor;
  const std::vector<int> squad = meantFor ? meantFor(battle) : std::vector<int>();
  line.Host()->SetActive(squad.size() == 2);
  if (squad.size() != 2) return;
  line.SetParameter("Level", std::to_string(squad[0]), engine::Localizer::Refresh::Later);
  line.SetParameter("Stars", std::to_string(squad[1]), engine::Localizer::Refresh::Later);
  // Stars are named only from 2 on: {15, 1} gets the plain term.
  line.SetTerm(squad[1] > 1 ? "Battle/Ready/MeantForStars" : "Battle/Ready/MeantFor");
}

}  // namespace game
