#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ShopItemPrototype : engine::Row {
  int Id = Read("id");
  int ShopId = Read("shopId");
  int Weight = Read("weight");
  // Kind of merchandise: 1 real-money product, 2 one reward, 3 hero draw, 4 reward package, 5 gold.
  int MerchType = Read("merchType");
  bool IsForMoney() const { return MerchType == 1; }
  int isAdBuy = Read("isAdBuy");  // the advert that is its price; 0 when there is another one
  // Price [kind, id, amount]: kind 1 resource, 2 item; amount 0 with three entries = free.
  std::vector<int> MerchPrice = Read("merchPrice");
  std::vector<int> MerchPara = Read("merchPara");
  int ShowSize = Read("showSize");
  std::string NameKey = Read("nameKey");
  std::string Icon = Read("icon");
  std::string ExtraDes = Read("extraDesc");
  // Cell background: sprite "shangcheng_dikuang_40{0}" with the rarity; 0 uses "shangcheng_dikuang_404".
  int Rarity = Read("rarity");
  // Click mode: 0 buy at once, 1 package detail dialog, 2 skin preview dialog, 3 number selection dialog.
  int CheckAgain = Read("checkAgain");
  std::vector<std::string> ShowSkin = Read("showSkin");
  std::string Desc = Read("desc");
  int ShowIcon = Read("showIcon");  // 1 = the cell shows up to three of the package's or product's rewards
  int MerchPosition = Read("merchPosition");
  // [chapter, area, stage] that must be unlocked before the newer shop screen shows the good.
  std::vector<int> UnlockStage = Read("unlockStage");
};

extern Table<ShopItemPrototype> ShopItemDatas;

}  // namespace game
