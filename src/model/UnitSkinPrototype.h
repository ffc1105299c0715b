#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// One skin of a unit, and what it adds.
struct SkinLook {
  const std::string &Icon, &Name;
  const std::vector<int>& Attributes;
  const std::vector<float>& Percents;

  // "Health +5 %", in the player's language; empty when it adds nothing.
  std::string BonusText() const;
};

struct UnitSkinPrototype : engine::Row {
  std::string Id = Read("id");
  std::vector<int> SkinIdList = Read("skinIdList");
  std::vector<std::string> SkinResNameList = Read("skinResNameList");
  std::string Skin1icon = Read("Skin1icon");
  std::string Skin2icon = Read("Skin2icon");
  std::string Skin3icon = Read("Skin3icon");
  std::string Skin4icon = Read("Skin4icon");
  std::string Skin1Name = Read("Skin1Name");
  std::string Skin2Name = Read("Skin2Name");
  std::string Skin3Name = Read("Skin3Name");
  std::string Skin4Name = Read("Skin4Name");
  std::vector<int> Skin1AttrTypeList = Read("Skin1AttrTypeList");
  std::vector<int> Skin2AttrTypeList = Read("Skin2AttrTypeList");
  std::vector<int> Skin3AttrTypeList = Read("Skin3AttrTypeList");
  std::vector<int> Skin4AttrTypeList = Read("Skin4AttrTypeList");
  std::vector<float> Skin1AttrPercentList = Read("Skin1AttrPercentList");
  std::vector<float> Skin2AttrPercentList = Read("Skin2AttrPercentList");
  std::vector<float> Skin3AttrPercentList = Read("Skin3AttrPercentList");
  std::vector<float> Skin4AttrPercentList = Read("Skin4AttrPercentList");
  std::vector<int> Raritys = Read("Rarity");  // rarity of each slot: 0 none, 1, 2 or 3
  std::vector<int> Skin3GainPromotionSkin = Read("Skin3GainPromotionSkin");
  std::vector<std::string> Skin1PrefabList = Read("Skin1PrefabList");
  std::vector<std::string> Skin2PrefabList = Read("Skin2PrefabList");
  std::vector<std::string> Skin3PrefabList = Read("Skin3PrefabList");
  std::vector<std::string> Skin4PrefabList = Read("Skin4PrefabList");

  // Skins are counted from 1. There are four; any other number is the first.
  SkinLook Skin(int number) const;
};

extern Table<UnitSkinPrototype, std::string> UnitSkinDatas;

const UnitSkinPrototype* FindUnitSkinPrototype(int skinId);
// The template of a unit's skin, counted from 1: the last one when it has fewer, "" when it has none.
std::string GetUnitSkin(const std::string& skinProtoId, int skinIndex);
// The skins, counted from 1, that a number of stars brings to who isn't a player.
std::vector<int> GetSkinIDList(int star);

}  // namespace game
