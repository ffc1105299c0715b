#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/io/Json.h"

namespace game {

// What all units of one kind did in an army.
struct UnitPerformance {
  int SpawnCount = 0;
  float DamageDeal = 0, DamageTaken = 0, HealDeal = 0, HealTaken = 0;
  int Kill = 0, Death = 0;
  float PhysicalMitigation = 0, MagicMitigation = 0;
  int SpecialActivations = 0;

  void Add(const UnitPerformance& other);
  std::string ToCsv() const;
  engine::Json ToJSON() const;
};

struct ArmyPerformance {
  std::string Name;
  int BattleWon = 0, BattlePlayed = 0;
  int MaxUnitAlive = 0;                                    // right after a spawn
  engine::OrderedMap<std::string, UnitPerformance> Units;  // by id

  float GetTotalDamage() const;
  void Add(const ArmyPerformance& other);
  // A line for each kind, behind these columns.
  std::string ToCsv(const std::string& lead) const;
  engine::Json ToJSON() const;
};

// The statistics of one battle, or of several together: then the duration is their mean.
struct BattleReport {
  ArmyPerformance Player, Enemy;
  float GameDuration = 0;

  std::string ToCsv(const std::string& lead) const;
  engine::Json ToJSON() const;  // by the names of the armies
  static const char* CsvHeader();
};

}  // namespace game
