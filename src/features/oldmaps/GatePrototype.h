/*
 * Describes a row of the gate table: constructing a GatePrototype fills each member from the
 * column named in its initializer, and Gates finds the finished rows by their text id.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GatePrototype : engine::Row {
  std::string Id = Read("id");
  int ObjectivesRequired = Read("objectivesRequired", 5);
  int SequenceSize = Read("sequenceSize");
  std::vector<std::string> Maps = Read("map");
  float Weight = Read("weight");
  std::string VictoryReward = Read("victoryReward");
  std::string UnharmedReward = Read("unharmedReward");
  std::string TimeLimitReward = Read("timeLimitReward");
  float BattleLevelDeltaMin = Read("battleLevelDeltaMin");
  float BattleLevelDeltaMax = Read("battleLevelDeltaMax");
};

extern Table<GatePrototype, std::string> Gates;

}  // namespace game
