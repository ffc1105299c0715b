/*
 * Adds up what units did and lays it out as CSV or JSON. A BattleReport holds two armies, and each
 * army maps unit ids to counters; adding and writing both go down from the army to its units.
 * Damage and healing stay floats until they are written. The order of the columns is spread over
 * CsvHeader and the ToCsv methods, which have to change together.
 */
#include "battle/report/BattleReport.h"

#include "engine/core/Format.h"
#include "engine/core/Numbers.h"

namespace game {

using engine::Format;
using engine::TruncateToInt;

void UnitPerformance::Add(const UnitPerformance& other) {
  SpawnCount += other.SpawnCount;
  DamageDeal += other.DamageDeal;
  DamageTaken += other.DamageTaken;
  HealDeal += other.HealDeal;
  HealTaken += other.HealTaken;
  Kill += other.Kill;
  Death += other.Death;
  PhysicalMitigation += other.PhysicalMitigation;
  MagicMitigation += other.MagicMitigation;
  SpecialActivations += other.SpecialActivations;
}

// These are the last ten columns of CsvHeader, from Spawn to SpecialActivations, in that order.
std::string UnitPerformance::ToCsv() const {
  return Format("{0},{1},{2},{3},{4},{5},{6},{7},{8},{9}", SpawnCount, TruncateToInt(DamageDeal),
                TruncateToInt(DamageTaken), TruncateToInt(HealDeal), TruncateToInt(HealTaken), Kill, Death,
                TruncateToInt(PhysicalMitigation), TruncateToInt(MagicMitigation), SpecialActivations);
}

engine::Json UnitPerformance::ToJSON() const {
  return engine::Json::NewObject({{"Spawn", SpawnCount},
                                  {"DamageDeal", TruncateToInt(DamageDeal)},
                                  {"DamageTaken", TruncateToInt(DamageTaken)},
                                  {"HealDeal", TruncateToInt(HealDeal)},
                                  {"HealTaken", TruncateToInt(HealTaken)},
                                  {"DamageMitigatePhysical", TruncateToInt(PhysicalMitigation)},
                                  {"DamageMitigateMagic", TruncateToInt(MagicMitigation)},
                                  {"Kill", Kill},
                                  {"Death", Death},
                                  {"SpecialActivations", SpecialActivations}});
}

// Sums the floats before anything is cut off, so the written total can exceed the sum of the
// written lines: two kinds with 1.6 each show 1 and 1, but a total of 3.
float ArmyPerformance::GetTotalDamage() const {
  float total = 0;
  for (const auto& [id, unit] : Units) total += unit.DamageDeal;
  return total;
}

void ArmyPerformance::Add(const ArmyPerformance& other) {
  Name = other.Name;
  BattleWon += other.BattleWon;
  BattlePlayed += other.BattlePlayed;
  // A peak is not a sum: battles with 5 and 8 units alive give 8, not 13.
  MaxUnitAlive = std::max(MaxUnitAlive, other.MaxUnitAlive);
  // A kind that this army has not had yet starts from zeros.
  for (const auto& [id, unit] : other.Units) Units[id].Add(unit);
}

// The figures of the army are repeated on each line, so they must not be summed over the lines. An
// army without kinds gives no text.
std::string ArmyPerformance::ToCsv(const std::string& lead) const {
  std::string lines;
  for (const auto& [id, unit] : Units)
    lines += Format("{0},{1},{2},{3},{4},{5},{6}\n", lead, BattleWon, BattlePlayed,
                    TruncateToInt(GetTotalDamage()), MaxUnitAlive, id, unit.ToCsv());
  return lines;
}

engine::Json ArmyPerformance::ToJSON() const {
  engine::Json units = engine::Json::NewObject();
  for (const auto& [id, unit] : Units) units.Set(id, unit.ToJSON());
  return engine::Json::NewObject({{"Won", BattleWon},
                                  {"BattlePlayed", BattlePlayed},
                                  {"TotalDamage", TruncateToInt(GetTotalDamage())},
                                  {"Units", units}});
}

engine::Json BattleReport::ToJSON() const {
  return engine::Json::NewObject({{Player.Name, Player.ToJSON()}, {Enemy.Name, Enemy.ToJSON()}});
}

// Seventeen columns: the lead brings the first two, the army adds five and the unit ten.
const char* BattleReport::CsvHeader() {
  return "Battle,Army,Won,TotalPlayed,TotalDamage,MaxUnitAlive,Unit,Spawn,DamageDeal,DamageTaken,HealDeal,"
         "HealTaken,Kill,Death,DmgMitigatedPhyc,DmgMitigatedMagic,SpecialActivations\n";
}

// A lead of "Battle-3" grows by the name of the army to fill the first two columns. An empty line
// ends each army, and the duration follows on a line of its own, outside the columns.
std::string BattleReport::ToCsv(const std::string& lead) const {
  std::string block;
  for (const ArmyPerformance* army : {&Player, &Enemy}) block += army->ToCsv(lead + "," + army->Name) + "\n";
  return block + Format("Duration,{0}\n\n", GameDuration);
}

}  // namespace game
