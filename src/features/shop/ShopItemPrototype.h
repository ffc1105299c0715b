#pragma once

#include "data/Table.h"
#include "engine/core/EnumTable.h"
#include "engine/io/Row.h"

namespace game {

ENUM(EMerchType, Invalid, Money, OneReward, HeroDraw, Package, Gold);
// What a tap on goods does.
ENUM(EClickMode, BuyAtOnce, ShowPackage, ShowSkin, AskHowMany);

struct ShopItemPrototype : engine::Row {
  int Id = Read("id");
  int ShopId = Read("shopId");
  int Weight = Read("weight");
  EMerchType MerchType = Read("merchType", EMerchType::Invalid);
  bool IsForMoney() const { return MerchType == EMerchType::Money; }
  int isAdBuy = Read("isAdBuy");  // the advert that is its price; 0 when there is another one
  // Price [kind, id, amount]: kind 1 resource, 2 item; amount 0 with three entries = free.
  std::vector<int> MerchPrice = Read("merchPrice");
  bool IsFree() const { return isAdBuy == 0 && MerchPrice.size() == 3 && MerchPrice[2] == 0; }
  // Of money, the product; of one reward, [kind, id, amount]; of a draw, an entry for each hero; of a
  // package, rows of the reward table; of gold, how many times the amount of the chapter.
  std::vector<int> MerchPara = Read("merchPara");
  int ShowSize = Read("showSize");
  std::string NameKey = Read("nameKey");
  std::string Icon = Read("icon");
  std::string ExtraDes = Read("extraDesc");
  int Rarity = Read("rarity");
  EClickMode CheckAgain = Read("checkAgain", EClickMode::BuyAtOnce);
  std::vector<std::string> ShowSkin = Read("showSkin");
  std::string Desc = Read("desc");
  int ShowIcon = Read("showIcon");  // 1 = the cell shows up to three of the package's or product's rewards
  int MerchPosition = Read("merchPosition");
  // [chapter, area, stage] that must be unlocked before the newer shop screen shows the good.
  std::vector<int> UnlockStage = Read("unlockStage");
  // When it comes anew more seldom than the rest of its list; -1 for never.
  int RefreshDays = Read("refreshDays");
};

extern Table<ShopItemPrototype> ShopItemDatas;

}  // namespace game
