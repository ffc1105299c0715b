#pragma once

#include "engine/ui/Widgets.h"
#include "model/PlayerDataKey.h"
#include "ui/Refreshed.h"

namespace game {

struct Price;
struct RewardData;

// How much the player has of a currency or an item: in bars along the top of the screen, and beside prices.
// It stays current; what he wins flies there.
class ResTopItem : public Refreshed {
 public:
  PlayerDataKey Currency = PlayerDataKey::Item;
  int ItemID = 0;          // which item, when it is no currency
  int ShopGroup = 0;       // of the shop, where a tap leads to buy more; 0 for none
  bool IsForSale = false;  // in a window of its own, which a tap opens: a PurchaseOffer
  engine::Ref<engine::ui::Sprite> MainIcon;
  engine::Ref<engine::ui::Label> CountLabel;
  engine::Ref<engine::SceneObject> Plus;
  FIELDS(Refreshed, Currency, ItemID, ShopGroup, IsForSale, MainIcon, CountLabel, Plus)

  void OnClick();
  METHODS(Refreshed, OnClick)

  void SetResType(int itemId);
  // What that is paid with.
  void SetData(const Price& price);

  // Pictures of the object fly to the counters that show this reward.
  static void FlyToCounters(const RewardData& reward, engine::SceneObject* icon);

  void OnStart() override;
  // The way to the shop is there as soon as it is open.
  void Refresh() override;
  void OnUpdate() override;

 protected:
  virtual std::string TextOf(int64_t amount) const;
  void ShowAtOnce();

 private:
  int64_t Amount() const;
  void OnChanged(PlayerDataKey);
  bool Counts(const RewardData& reward) const;

  int64_t m_From = 0, m_To = 0;
  float m_Part = 1;  // of the way between them; below 0 it waits for what flies there
};

}  // namespace game
