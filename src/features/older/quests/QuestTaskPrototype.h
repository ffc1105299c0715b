/*
 * Gives each row of the quest table its typed fields, read from the named columns when the row is
 * built. A second argument to Read is the value for a column that is not there.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct QuestTaskPrototype : engine::Row {
  std::string Id = Read("id");
  std::string Title = Read("title");
  std::string Description = Read("description");
  std::string IconTemplate = Read("iconPrefab");
  int Rarity = Read("rarity");
  // Both ends count: 5 and 10 admit levels 5 to 10.
  int LevelMin = Read("levelMin", -1);
  int LevelMax = Read("levelMax", 1000);
  std::string ChainId = Read("chainId");
  // The numbers of a chain have to follow without a gap, as the chain starts over where the next
  // one is not found.
  int ChainIndex = Read("chainIndex");  // from 1
  float RandomWeight = Read("randomWeight");
  int Priority = Read("priority");
  bool Skippable = Read("skippable");
  bool Repeatable = Read("repeatable");
  int BaseQuantity = Read("baseQuantity");
  int IncrementQuantity = Read("incrementQuantity");
  std::string TaskClass = Read("taskType");  // "Kill Units", "Login" …
  engine::Json InitJSON = engine::Json::ParseOrEmpty(Read("initJson", ""));
  std::vector<std::string> Rewards = Read("reward");
  std::vector<std::string> GatedBy = Read("gatedBy");
  int Cooldown = Read("cooldown");
};

extern Table<QuestTaskPrototype, std::string> QuestTasks;

}  // namespace game
