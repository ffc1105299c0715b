/*
 * Defines the tables of the older league and the lookups over divisions and seasons. Each lookup
 * returns null when nothing fits, so callers have to check.
 */
#include "data/DesignTable.h"
#include "features/older/league/DivisionPrototype.h"
#include "features/older/league/DivisionTierPrototype.h"
#include "features/older/league/PvPBattlePrototype.h"
#include "features/older/league/SeasonPrototype.h"
#include "foundation/TimeUtils.h"

namespace game {

OLD_DESIGN_TABLE(DivisionTiers, "qm_division_tier_data", "DivisionTiers", Id, Refuse)
OLD_DESIGN_TABLE(LeagueDivisions, "qm_league_division_data", "LeagueDivisions", Id, Replace)
OLD_DESIGN_TABLE(PvPBattles, "qm_pvp_battle_data", "PvPBattles", Id, Refuse)
OLD_DESIGN_TABLE(Seasons, "qm_season_data", "Seasons", Id, Refuse)

const DivisionPrototype* FindDivisionByRank(int rank) {
  return LeagueDivisions.FindFirst([&](const DivisionPrototype& division) { return division.Rank == rank; });
}

const DivisionPrototype* FindIntroLeague() {
  const DivisionPrototype* highest = nullptr;
  // Compares with 0 at first, so only ranks from 1 up count; of equal ranks the first stays.
  for (const DivisionPrototype& division : LeagueDivisions)
    if (division.Rank > (highest ? highest->Rank : 0)) highest = &division;
  return highest;
}

const DivisionPrototype* DivisionTierPrototype::DivisionAfter() const {
  const DivisionPrototype* division = LeagueDivisions.Find(DivisionId);
  // Rank 1 is the best, so moving up subtracts: from rank 4, a DivisionMove of 1 leads to rank 3
  // and -1 to rank 5.
  return division ? FindDivisionByRank(division->Rank - DivisionMove) : nullptr;
}

const SeasonPrototype* FindCurrentSeason() {
  const engine::DateTime now = TimeUtils::GetServerDateTime();
  return Seasons.FindFirst([&](const SeasonPrototype& season) {
    engine::DateTime start(now.Year(), season.StartingMonth, season.StartingDate, now.Kind());
    // A start still ahead this year belongs to last year's round. In January a season that starts
    // on December 1 with a Duration of 2 began last year and ends before February 1.
    if (start > now) start = start.AddMonths(-12);
    return now < start.AddMonths(season.Duration);
  });
}

}  // namespace game
