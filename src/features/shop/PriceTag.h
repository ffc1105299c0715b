#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

struct Price;
struct ShopItemPrototype;

// What some of the shop's goods cost: money, things, an advert, or nothing. The icon stands before the text,
// which is in the middle of its place.
class PriceTag final : public engine::Component {
 public:
  void SetData(const ShopItemPrototype& goods, int count = 1);
  void SetPrice(const Price& price);
  void SetMoney(int rechargeId);

  bool IsNamed = false;     // a thing has its name beside its icon
  bool TellsOwned = false;  // how many the player has, too: "7/10"
  float Width = 0;          // that icon and text share; 0 when the text has room enough
  engine::Ref<engine::ui::Sprite> PriceIcon;
  engine::Ref<engine::Localizer> PriceText;
  FIELDS(Component, IsNamed, Width, PriceIcon, PriceText)

 private:
  void Show(const std::string& icon, const std::string& text, const std::string& term = "");
};

}  // namespace game
