/*
 * Turns goods, a price or a product for real money into an icon and a text. SetData picks the kind
 * of price, and all ways end in Show, which writes the label and centres the pair. The flags and
 * Width have to be set beforehand, as nothing is redrawn when they change.
 */
#include "features/shop/PriceTag.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/shop/Recharge.h"
#include "features/shop/RechargePrototype.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "foundation/NumberTexts.h"
#include "model/Price.h"
#include "platform/ADManager.h"
#include "platform/PlatformManager.h"

namespace game {

void PriceTag::SetData(const ShopItemPrototype& goods, int count) {
  // The order matters: money comes first, and an advert is looked for before IsFree, so that its
  // ticket or icon is shown.
  if (goods.IsForMoney()) return SetMoney(goods.MerchPara.at(0));
  if (goods.isAdBuy != 0 && ADManager::CostsTicket(goods.isAdBuy))
    return SetPrice({ERewardType::ItemType, ADManager::SkipTicket, 1});
  if (goods.isAdBuy != 0) return Show("icon-crier", "", "FreeOpen");  // who cries the adverts out
  if (goods.IsFree()) return Show("", "", "FreeOpen");
  SetPrice(ShopManager::PriceOf(goods, count));
}

void PriceTag::SetPrice(const Price& price) {
  const std::string amount = TellsOwned ? engine::Format("{0:n0}/{1:n0}", price.Owned(), price.Amount)
                                        : engine::Format("{0:n0}", price.Amount);
  const bool isThing = price.Kind == ERewardType::ItemType;
  Show(price.Icon(), IsNamed && isThing ? amount + " × " + price.Name() : amount);
}

void PriceTag::SetMoney(int rechargeId) {
  Show("", PriceOfRecharge(rechargeId));
}

void PriceTag::Show(const std::string& icon, const std::string& text, const std::string& term) {
  auto* label = PriceText->Get<engine::ui::Label>();
  PriceIcon->SetSpriteName(icon);
  PriceText->SetTerm(term);
  // A plain text is written after the term is cleared; with a term, the localizer gives the text.
  if (term.empty()) label->SetText(text);
  // Both together stand in the middle.
  constexpr float gap = 8;
  // With an icon of 32 and a text of 60, the text moves to 40 / 2 = 20 and the icon to -30 - 4 =
  // -34. Together they reach from -50 to 50.
  const float iconWidth = icon.empty() ? 0 : PriceIcon->Width() + gap;
  if (Width > 0) label->SetSize(Width - iconWidth, 0);
  const float textWidth = label->PrintedSize().x;
  label->Host()->SetLocalPosition({iconWidth / 2, label->Host()->LocalPosition().y, 0});
  PriceIcon->Host()->SetLocalPosition({-textWidth / 2 - gap / 2, PriceIcon->Host()->LocalPosition().y, 0});
}

namespace {

// On a label beside what costs real money: the currency of its prices.
class StoreCurrency final : public engine::Component {
  void OnStart() override {
    // The first product stands for all of them.
    const std::string currency = PlatformManager::GetRechargeCurrencyCode(RechargeDatas.At(0).Id);
    Get<engine::ui::Label>()->SetText(CurrencySign(currency));
  }
};

}  // namespace

REGISTER(PriceTag)
REGISTER(StoreCurrency)

}  // namespace game
