#pragma once

#include "engine/io/Row.h"

namespace game {

ENUM(ChestLocation, unknown, store, levelup, pvp, pve, social, gate);

struct ChestPrototype : engine::Row {
  std::string Id = Read("id");
  std::string LocKey = Read("locKey");
  std::string Template = Read("prefab");
  std::string RibbonTemplate = Read("ribbon");
  ChestLocation Location = Read("location", ChestLocation::unknown);
  std::vector<std::string> Tags = Read("tag");  // "big", "huge", "racial", "offer"
  std::string CostId = Read("cost");
  int MinUnits = Read("unitMin");
  int MaxUnits = Read("unitMax");           // exclusive
  float IncrUnits = Read("unitIncrement");  // for each level
  int TotalStacks = Read("stacks");
  int UnitStacks = Read("unitStacks");
  float Slush = Read("slush");  // the share of the units that is spread at random, from 0 to 1
  float Weight = Read("weight");
  int Order = Read("order");
  std::vector<std::string> Rewards = Read("reward");
  std::vector<std::string> Args =
      Read("unitArgs");  // for each stack a filter of the units: "race=orc&quality=rare"
};

}  // namespace game
