#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"
#include "foundation/StringUtils.h"

namespace game {

struct UnitPrototype;

ENUM(ChestLocation, unknown, store, levelup, pvp, pve, social, gate);

// Cards of one unit.
struct RewardUnitStackInfo {
  const UnitPrototype* Unit;
  int Amount = 0;
};

struct ChestPrototype : engine::Row {
  std::string Id = Read("id");
  std::string LocKey = Read("locKey");
  std::string Template = Read("prefab");  // its drawing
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
  // For each stack a filter of the units: "race=orc&quality=rare". There is at least one. With "count=5" in
  // any of them, each stack has the number that its own filter tells.
  std::vector<StringUtils::KeyValues> Args = FiltersOf(Read("unitArgs"));

  // What is in it this time, for a player of that level. Nothing when no unit fits.
  std::vector<RewardUnitStackInfo> GenerateRewardInfo(int level) const;

 private:
  static std::vector<StringUtils::KeyValues> FiltersOf(const std::vector<std::string>& texts);
};

extern Table<ChestPrototype, std::string> Chests;

std::vector<const ChestPrototype*> GetStoreChests();
std::vector<const ChestPrototype*> GetPvPChests(std::string_view templateName);

}  // namespace game
