/*
 * Declares the shop's guest-card dialog, whose handlers change the chosen tab or start a request,
 * while Refresh() paints the result.
 */
#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

class PriceTag;
struct MonthCardPrototype;

// The guest cards, in the shop: what each brings, and the present of today.
class MonthCardDialog final : public Refreshed {
 public:
  engine::Ref<engine::ui::Grid> Cards, OnceRewards, DailyRewards, Privileges;
  engine::Ref<engine::SceneObject> CardTemplate, PrivilegeTemplate;
  engine::Ref<engine::SceneObject> Daily, BuyBtn, Claim;
  engine::Ref<engine::Localizer> BuyDes, LastDay, ClaimText;
  engine::Ref<PriceTag> Price;
  FIELDS(Refreshed, Cards, OnceRewards, DailyRewards, Privileges, CardTemplate, PrivilegeTemplate, Daily,
         BuyBtn, Claim, BuyDes, LastDay, ClaimText, Price)

  void OnClickTab(int cardId);
  void OnBuy();
  void OnClaim();
  METHODS(Refreshed, OnBuy, OnClaim)

  void Refresh() override;
  // The days left and the right to claim change with the clock, even when no reply arrives.
  bool IsTimed() const override { return true; }

 private:
  void ShowDailyReward();
  const MonthCardPrototype* Chosen() const;

  // The id of the clicked card, not a position in the grid; 0 until the first click.
  int m_CurIndex = 0;
};

}  // namespace game
