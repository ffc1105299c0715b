/*
 * Reads a division of the older league from its row and declares the table of divisions with its
 * lookups. Promotion goes by Rank, while the change at the end of a season follows the id in
 * DivisionAfterSeasonId.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct DivisionPrototype : engine::Row {
  std::string Id = Read("id");
  std::string LocKey = Read("locKey");
  std::string Icon = Read("icon");
  int Rank = Read("rank");  // 1 is the best one
  int CohortSize = Read("cohortSize");
  float LowerRange = Read("lowerRange");
  float UpperRange = Read("upperRange");
  float EndLowerRange = Read("endLowerRange");
  float EndUpperRange = Read("endUpperRange");
  float StartRangeDuration = Read("startRangeDuration");
  int BaseVp = Read("baseVp");
  int DeltaVp = Read("deltaVp");
  int RandomVp = Read("randomVp");
  int BaseGold = Read("baseGold");
  int DeltaGold = Read("deltaGold");
  int RandomGold = Read("randomGold");
  int MinimumGold = Read("minimumGold");
  float FakeScoreMin = Read("fakeScoreMin");
  float FakeScoreMax = Read("fakeScoreMax");
  // The three factors are at least 1, so 0.5 in the table counts as 1. GenerateFakePvPArmy
  // multiplies the weights of common, rare and epic units by them.
  float CommonUnitFactor = std::max(1.f, float(Read("commonUnitFactor")));
  float RareUnitFactor = std::max(1.f, float(Read("rareUnitFactor")));
  float EpicUnitFactor = std::max(1.f, float(Read("epicUnitFactor")));
  int MinimumBot = Read("minimumBot");
  std::string DivisionAfterSeasonId = Read("divisionAfterSeason");
};

extern Table<DivisionPrototype, std::string> LeagueDivisions;

// Null when no division has that rank; if several have it, the first in the table is returned.
const DivisionPrototype* FindDivisionByRank(int rank);
// Where players begin: the highest rank.
const DivisionPrototype* FindIntroLeague();

}  // namespace game
