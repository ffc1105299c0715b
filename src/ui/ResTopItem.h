#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"
#include "model/PlayerDataKey.h"

namespace game {

struct Price;
struct RewardData;

// How much the player has of a currency or an item: in bars along the top of the screen, and beside prices.
// It stays current; what he wins flies there.
class ResTopItem : public engine::Component {
 public:
  PlayerDataKey Currency = PlayerDataKey::Item;
  int ItemID = 0;          // which item, when it is no currency
  int ShopGroup = 0;       // of the shop, where a tap leads to buy more; 0 for none
  bool IsForSale = false;  // in a window of its own, which a tap opens: a PurchaseOffer
  engine::Ref<engine::ui::Sprite> MainIcon;
  engine::Ref<engine::ui::Label> CountLabel;
  engine::Ref<engine::SceneObject> Plus;
  FIELDS(Component, Currency, ItemID, ShopGroup, IsForSale, MainIcon, CountLabel, Plus)

  void OnClick();
  METHODS(Component, OnClick)

  void SetResType(int itemId);
  // What that is paid with.
  void SetData(const Price& price);

  // Pictures of the object fly to the counters that show this reward.
  static void FlyToCounters(const RewardData& reward, engine::SceneObject* icon);

  void OnStart() override;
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
