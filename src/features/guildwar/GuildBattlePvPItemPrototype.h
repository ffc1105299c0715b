#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildBattlePvPItemPrototype : engine::Row {
  int Id = Read("id");
  int Time = Read("time");
  std::vector<int> Param = Read("param");
  int Cost = Read("cost");
  std::string Icon = Read("icon");
  std::string Name = Read("name");
  std::string Desc = Read("desc");
  // The cities it can be used on: 1 a city of the player's side, 2 a city of another side.
  int CityParam = Read("cityParam");
  // 1 for an item used at once without a city; otherwise the player picks a city.
  int UseParam = Read("useParam");
  // Purchase condition: 0 none, 1 guild airship level, 2 total guild technology level.
  int BuyRequireType = Read("buyRequireType");
  std::vector<int> BuyRequirePara = Read("buyRequirePara");
  std::string BuyRequireDesc = Read("buyRequireDesc");

  bool IsForCity(bool isOurs) const { return CityParam == (isOurs ? 1 : 2); }
  // To a guild with such an airship and so many levels of recipes.
  bool IsOnSale(int airshipLevel, int techLevel) const {
    if (BuyRequireType == 0) return true;
    const int level = BuyRequireType == 1 ? airshipLevel : BuyRequireType == 2 ? techLevel : 0;
    return !BuyRequirePara.empty() && level >= BuyRequirePara[0];
  }
};

extern Table<GuildBattlePvPItemPrototype> GuildBattlePvPItemPrototypeDatas;

}  // namespace game
