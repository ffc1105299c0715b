#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RougeBuffPrototype : engine::Row {
  int Id = Read("id");
  // 1: the buff takes effect once per count held; any other value: once, whatever the count.
  int ActiveType = Read("activeType");
  // Which army: first entry 1 the player's army, 2 the enemy army, anything else both.
  std::vector<int> EffectArmy = Read("EffectArmy");
  // Which units: first entry 1 heroes, 2 towers, 3 units (soldiers), anything else all. Others after it are
  // needed, too.
  std::vector<int> EffectUnitType = Read("EffecUnitType");
  std::vector<int> EffectCamp = Read("EffectCamp");  // races: first entry 0 every race, else the races listed
  // Unit roles: first entry −1 every role, else the roles listed.
  std::vector<int> EffectJob = Read("EffectJob");
  // Movement types: first entry −1 every type, else the types listed.
  std::vector<int> EffectMoveType = Read("EffectMoveType");
  // Base unit ids: first entry 0 every unit, else the units listed.
  std::vector<int> EffectBaseId = Read("EffectBaseId");
  int BuffType = Read("buffType");
  std::vector<std::string> BuffPara = Read("buffPara");
  std::string BuffName = Read("buffName");
  std::string BuffIcon = Read("buffIcon");
  std::string BuffDesc = Read("buffDesc");
  int BuffRarity = Read("buffRarity");  // rarity 1 to 3
  int BuffBelong = Read("buffBelong");
  std::vector<int> BuffBelongPara = Read("buffBelongPara");
  int Overlay = Read("overlay");
};

extern Table<RougeBuffPrototype> RougeBuffPrototypeDatas;

}  // namespace game
