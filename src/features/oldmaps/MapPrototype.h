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
  std::vector<std::string> Battles = {Read("battle01"), Read("battle02"), Read("battle03"), Read("battle04"),
                                      Read("battle05")};
};

extern Table<MapPrototype, std::string> Maps;

const MapPrototype* FindMapForBattle(const std::string& battleId);
const MapPrototype* FindNextMap(const MapPrototype* map);

}  // namespace game
