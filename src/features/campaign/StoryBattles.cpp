/*
 * Pairs three types of battle with the lookup that finds their row in PvEBattles. Each lookup goes
 * through a table of its own first and gives null when that has no row.
 */
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/BattleRows.h"
#include "features/campaign/DailyPvePrototype.h"
#include "features/campaign/MainStoryAreaPrototype.h"
#include "features/campaign/MainStoryBranchPrototype.h"
#include "features/campaign/StoryStages.h"

namespace game {

namespace {

const AbstractBattlePrototype* FindStoryBattle(const BattleId& id) {
  const MainStoryAreaPrototype* area = FindStoryArea(id);
  if (!area) return nullptr;
  const std::string* stages[] = {&area->Battle01, &area->Battle02, &area->Battle03, &area->Battle04,
                                 &area->Battle05};
  // An unsigned index needs one test for both ends: stage 1 reads Battle01, while 0 wraps to a
  // huge number and fails as 6 does.
  auto stage = static_cast<size_t>(id.StageId) - 1;
  return stage < std::size(stages) ? PvEBattles.Find(*stages[stage]) : nullptr;
}

const BattleRows story(BattleType::Story, &FindStoryBattle);
const BattleRows daily(BattleType::DailyStory, [](const BattleId& id) -> const AbstractBattlePrototype* {
  // Only ChapterId chooses the row; area and stage play no part.
  const DailyPvePrototype* row = DailyPveDatas.Find(id.ChapterId);
  return row ? PvEBattles.Find(row->AreaIndex) : nullptr;
});
const BattleRows branch(BattleType::SideStory, [](const BattleId& id) -> const AbstractBattlePrototype* {
  const MainStoryBranchPrototype* row = MainStoryBranchDatas.Find(id.ChapterId);
  return row ? PvEBattles.Find(row->AreaIndex) : nullptr;
});

}  // namespace

}  // namespace game
