#include "data/DesignTable.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattlePrototype.h"
#include "features/arena/ArenaRobotPrototype.h"
#include "features/arena/DivisionPrototype.h"
#include "features/arena/DivisionTierPrototype.h"
#include "features/arena/PvPBattlePrototype.h"
#include "features/arena/SeasonPrototype.h"

namespace game {

DESIGN_TABLE(ArenaDatas, "td_arena_data", Id, Refuse)
DESIGN_TABLE(ArenaPvPBattleDatas, "td_pvp_battle_data", Id, Refuse)
DESIGN_TABLE(ArenaRobotDatas, "td_arena_robot_data", Id, Refuse)
OLD_DESIGN_TABLE(DivisionTiers, "qm_division_tier_data", "DivisionTiers", Id, Refuse)
OLD_DESIGN_TABLE(LeagueDivisions, "qm_league_division_data", "LeagueDivisions", Id, Replace)
OLD_DESIGN_TABLE(PvPBattles, "qm_pvp_battle_data", "PvPBattles", Id, Refuse)
OLD_DESIGN_TABLE(Seasons, "qm_season_data", "Seasons", Id, Refuse)

const DivisionPrototype* FindDivisionByRank(int rank) {
  return LeagueDivisions.FindFirst([&](const DivisionPrototype& division) { return division.Rank == rank; });
}

const DivisionPrototype* FindIntroLeague() {
  const DivisionPrototype* highest = nullptr;
  for (const DivisionPrototype& division : LeagueDivisions)
    if (division.Rank > (highest ? highest->Rank : 0)) highest = &division;
  return highest;
}

std::vector<const DivisionTierPrototype*> FindTiersInDivision(std::string_view divisionId) {
  return DivisionTiers.FindAll(
      [&](const DivisionTierPrototype& tier) { return tier.DivisionId == divisionId; });
}

}  // namespace game
