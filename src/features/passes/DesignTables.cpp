/*
 * Defines the tables of the three passes, keyed by Id, and picks the war token rows of one stage.
 */
#include "data/DesignTable.h"
#include "features/passes/LevelPassPrototype.h"
#include "features/passes/StoryPassPrototype.h"
#include "features/passes/WarTokenPrototype.h"

namespace game {

DESIGN_TABLE(LevelPassDatas, "td_growth_reward_data", Id, Refuse)
DESIGN_TABLE(StoryPassDatas, "td_story_pass_data", Id, Refuse)
DESIGN_TABLE(WarTokenDatas, "td_battle_pass_data", Id, Refuse)

std::vector<const WarTokenPrototype*> FindWarTokenPrototypeList(int stage) {
  // Stage 0 yields an empty list without searching the table.
  if (stage == 0) return {};
  return WarTokenDatas.FindAll([&](const WarTokenPrototype& level) { return level.Stage == stage; });
}

}  // namespace game
