/*
 * Shows the amount of one currency or item, counts towards a new amount when it changes, and sends
 * pictures of a reward to the counters that show it. m_Part drives the counting: 1 is at rest, 0
 * to 1 is on the way from m_From to m_To, and below 0 it waits for the pictures. OnChanged starts
 * it, FlyToCounters can put it back below 0, and OnUpdate moves it on.
 */
#include "ui/ResTopItem.h"

#include "data/ItemPrototype.h"
#include "data/ResourcePrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/scene/World.h"
#include "engine/text/Language.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/shop/NewShopDialog.h"
#include "foundation/NumberTexts.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/UnLockManager.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"
#include "ui/ToolTipHandler.h"

namespace game {

namespace {

constexpr float FlightSeconds = 0.45f, CountSeconds = 0.5f;

// From this amount on a number is abbreviated. Diamonds are always shown in full.
int64_t ShortFrom(PlayerDataKey currency) {
  // With the default limit, 99,999 is written in full and 100,000 is abbreviated.
  switch (currency) {
    case PlayerDataKey::Diamond:
      return std::numeric_limits<int64_t>::max();
    case PlayerDataKey::RelicExp:
      return 10'000'000;
    default:
      return 100'000;
  }
}

}  // namespace

void ResTopItem::OnStart() {
  PlayerData* player = DataManager::NativePlayerData();
  // Without a player there is nothing to listen to, and the counter stays as its template has it.
  if (!player) return;
  player->OnPlayerDataChangedAny += engine::Bind<&ResTopItem::OnChanged>(this);
  engine::Language::Changed() += engine::Bind<&ResTopItem::ShowAtOnce>(this);
  ShowAtOnce();
}

void ResTopItem::SetResType(int itemId) {
  SetData({ERewardType::ItemType, itemId, 0});
}

void ResTopItem::SetData(const Price& price) {
  const bool isItem = price.Kind == ERewardType::ItemType;
  // For anything but an item, the price's Id is itself a PlayerDataKey.
  Currency = isItem ? PlayerDataKey::Item : static_cast<PlayerDataKey>(price.Id);
  ItemID = isItem ? price.Id : 0;
  ShowAtOnce();
}

int64_t ResTopItem::Amount() const {
  const PlayerData& player = PlayerData::Get();
  return Currency == PlayerDataKey::Item ? player.GetItemCount(ItemID) : player.GetAmount(Currency);
}

void ResTopItem::ShowAtOnce() {
  MainIcon->SetSpriteName(Currency == PlayerDataKey::Item ? ItemDatas[ItemID].Icon
                                                          : ResourceDatas[static_cast<int>(Currency)].Icon);
  if (auto* hint = Find<ToolTipHandler>()) hint->ToolTipKeyText = ToolTipHandler::WhereItemIsFrom(ItemID);
  m_To = Amount();
  // Ends a count that is under way, since the old numbers may belong to another currency.
  m_Part = 1;
  CountLabel->SetText(TextOf(m_To));
}

void ResTopItem::Refresh() {
  Plus->SetActive(IsForSale || (ShopGroup != 0 && UnLockManager::IsFunctionOpen(FunctionType::SHOP)));
}

std::string ResTopItem::TextOf(int64_t amount) const {
  return amount < ShortFrom(Currency) ? engine::Format("{0:n0}", amount) : HandleCountNum(amount, 1);
}

void ResTopItem::OnChanged(PlayerDataKey) {
  int64_t amount = Amount();
  // The event comes for any of the player's data and its key is ignored, so most calls can end
  // here. Spending counts down in the same way as winning counts up.
  if (amount == m_To) return;
  m_From = m_To;
  m_To = amount;
  m_Part = 0;
}

void ResTopItem::OnUpdate() {
  // Counts only when the reward has flown here and its window is closed.
  if (m_Part == 1 || DialogManager::FindDialog<RewardDialog>()) return;
  // Remembered before the step, so that the sound comes once, in the frame in which the wait ends.
  // A change without flying pictures starts at 0 and stays silent.
  bool isWaiting = m_Part < 0;
  m_Part = std::min(m_Part + engine::Clock::RealFrameTime() / CountSeconds, 1.f);
  if (isWaiting && m_Part >= 0)
    engine::PlaySound(Currency == PlayerDataKey::Diamond ? "gems.gained" : "gold.gained");
  // During the wait the part is taken as 0 and the old amount stays. From 100 to 150, a part of
  // 0.5 shows 125.
  auto counted = static_cast<int64_t>(static_cast<double>(m_To - m_From) * std::max(m_Part, 0.f));
  CountLabel->SetText(TextOf(m_From + counted));
}

void ResTopItem::OnClick() {
  const bool isItem = Currency == PlayerDataKey::Item;
  const ERewardType kind = isItem ? ERewardType::ItemType : ERewardType::ResourceType;
  const int id = isItem ? ItemID : static_cast<int>(Currency);
  if (IsForSale) PurchaseOffer::Make({kind, id, 1});
  // Without a ShopGroup the click ends here, after a possible offer, and likewise if Tell returns
  // true for the shop.
  if (ShopGroup == 0 || UnLockManager::WhyNotOpen(FunctionType::SHOP).Tell()) return;
  auto shop = DialogManager::ForceDialog<NewShopDialog>();
  shop->SetData(ShopGroup);
  shop->ShowShelfWith(kind, id);
}

// --- What is won ---

bool ResTopItem::Counts(const RewardData& reward) const {
  if (reward.RewardType == ERewardType::ItemType)
    return Currency == PlayerDataKey::Item && ItemID == reward.RewardId;
  return reward.RewardType == ERewardType::ResourceType &&
         Currency == static_cast<PlayerDataKey>(reward.RewardId);
}

void ResTopItem::FlyToCounters(const RewardData& reward, engine::SceneObject* icon) {
  constexpr int pictures = 5;
  constexpr float between = 0.05f;
  for (ResTopItem* counter : engine::World::FindAll<ResTopItem>()) {
    if (!counter->Counts(reward)) continue;
    // -0.45 / 0.5 is -0.9, which OnUpdate brings up to 0 in 0.45 seconds, just as long as the
    // first picture flies. A counter at rest is left alone, as it has no change to count.
    if (counter->m_Part < 1) counter->m_Part = -FlightSeconds / CountSeconds;
    // A distance, not a goal: added to each picture's own start, it keeps any offset that the
    // picture has from the icon.
    engine::Vector3 way = counter->MainIcon->Host()->Position() - icon->Position();
    for (int i = 0; i < pictures; ++i) {
      auto* picture = engine::ui::Afterimage::Of(icon);
      if (!picture) return;
      auto* tween = picture->Host()->Add<engine::TweenPosition>();
      tween->IsWorldSpace = true;
      tween->From = picture->Host()->Position();
      tween->To = tween->From + way;
      tween->Duration = FlightSeconds;
      // The pictures start at 0, 0.05, 0.1, 0.15 and 0.2 seconds, so the last one arrives after
      // 0.65, while the number is already counting.
      tween->Delay = static_cast<float>(i) * between;
      tween->Easing = engine::Easing::EaseIn;
      // Each picture removes its own object on arrival; nothing else here keeps hold of it.
      tween->OnFinished += {picture, [picture] { Destroy(picture->Host()); }};
    }
  }
}

REGISTER(ResTopItem)

}  // namespace game
