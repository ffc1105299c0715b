/*
 * Presents a skin or hero from the shop on a live unit preview, with its bonus and price, and buys
 * it. SetData does all the filling from the goods' row, whose ShowSkin names the unit and the
 * skin; OnBuyClick needs only the ids that it kept.
 */
#include "features/shop/ShopSkinPriviewDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/shop/PriceTag.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "foundation/LoggerHelper.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/UnitSkinPrototype.h"
#include "ui/ResTopItem.h"
#include "ui/UnitPreview.h"

namespace game {

void ShopSkinPriviewDialog::SetData(int groupId, int goodsId) {
  m_groupid = groupId;
  m_goodsid = goodsId;
  const ShopItemPrototype& row = ShopItemDatas[goodsId];
  // Without a unit to show, nothing below can be filled in.
  if (row.ShowSkin.empty()) return LoggerHelper::Error("Nobody shows the goods " + std::to_string(goodsId));
  const UnitPrototype& unit = Units[row.ShowSkin[0] + "_01"];
  // ShowSkin holds the unit's name without "_01", then a skin number; without a number it is skin
  // 1.
  const int skin = row.ShowSkin.size() > 1 ? engine::ParseNumber<int>(row.ShowSkin[1], 1) : 1;
  const UnitSkinPrototype& skins = UnitSkinDatas[unit.Id];
  const bool isHero = ShopManager::ContentOf(row).RewardType == ERewardType::HeroType;

  SkinName->SetTerm(row.NameKey);
  HeroName->SetTerm(unit.LocKey);
  Race->SetSpriteName(unit.RaceIcon());
  TypeDes->SetTerm(isHero ? "UI/Common/Hero" : "UI/Common/Skin");
  DesTitle->SetTerm(isHero ? "Shop/UnitIntroduce" : "Shop/SkinIntroduce");
  DeatilDes->SetTerm(row.Desc);
  Bonus->SetText(skins.Skin(skin).BonusText());
  // Skins count from 1 and the names from 0, so skin 3 takes entry 2. A number beyond the list
  // gives an empty name.
  const size_t place = skin - 1;
  AddUnitPreview(SkeletonNode, unit,
                 place < skins.SkinResNameList.size() ? skins.SkinResNameList[place] : "");
  Price->SetData(row);
  // The player's own stock is shown only where MerchPrice is what he pays with.
  Owned->Host()->SetActive(!row.IsForMoney() && row.isAdBuy == 0);
  if (Owned->Host()->IsActiveSelf()) Owned->SetData(row.MerchPrice);
}

void ShopSkinPriviewDialog::OnBuyClick() {
  ShopManager::Instance()->BuyOne(m_groupid, m_goodsid,
                                  engine::Bind<&ShopSkinPriviewDialog::CloseDialog>(this));
}

REGISTER(ShopSkinPriviewDialog)

}  // namespace game
