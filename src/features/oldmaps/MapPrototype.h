#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct MapPrototype : engine::Row {
  std::string Id = Read("id");
  std::string Race = Read("race");
  std::string GroupId = Read("groupId");
  float Weight = Read("weight");
  bool Reroll = Read("reroll", true);
  std::string Template = Read("prefab");
  std::vector<std::string> RewardChests = Read("rewardChest");
  std::vector<std::string> Battles = ReadBattles();

 private:
  // As many as a map has in this game; "" where the row has none.
  static std::vector<std::string> ReadBattles();
};

extern Table<MapPrototype, std::string> Maps;

const MapPrototype* FindMapForBattle(const std::string& battleId);
const MapPrototype* FindNextMap(const MapPrototype* map);

}  // namespace game
