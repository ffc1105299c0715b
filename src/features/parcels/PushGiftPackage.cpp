/*
 * Chooses which push gift comes after something the player did, remembers when it came, and lists
 * those still waiting. TriggerPushGift ranks the gifts with PriorityOf, which leaves out those
 * that are sold out, resting or unfit, and hands the best to PopGift. That writes the player
 * settings first and then starts a routine that shows the dialog once no battle is on. The doors
 * and countdowns of the main screen read the same settings through ShowingPushGiftList, and a
 * confirmed payment changes them to take the parcel away.
 */
#include "features/parcels/PushGiftPackage.h"

#include "battle/sim/driver/StageManager.h"
#include "buy.pb.h"
#include "engine/core/Class.h"
#include "features/parcels/PushGiftConditionPrototype.h"
#include "features/parcels/PushGiftPackageDialog.h"
#include "features/parcels/PushGiftPrototype.h"
#include "features/shop/PlayerRecharges.h"
#include "features/shop/Recharge.h"
#include "foundation/LoggerHelper.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "recharge.pb.h"
#include "settings/SettingUtil.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/Refreshed.h"

namespace game {

namespace {

using Key = EPlayerSettingKey;

PlayerRecharges& Purchases() {
  return PlayerData::Get().Record<PlayerRecharges>();
}

// Gifts for diamonds only are counted by gift id, the others by their product, so gifts that sell
// the same product share one count. A limit below 1 doesn't run out.
bool IsSoldOut(const PushGiftPrototype& gift) {
  int bought = Purchases().GetGiftBuyCount(gift.Id);
  if (gift.GiftPurchaseType != EGiftPurchaseType::DIAMOND_ONLY) {
    auto product = Purchases().GetRechargeDataById(gift.RechargeId);
    bought = product ? product->TotalBuyCount : 0;
  }
  return gift.Limit >= 1 && bought >= gift.Limit;
}

// --- Waiting and resting ---

constexpr int64_t Second = 1000, Minute = 60 * Second, Day = 24 * 60 * Minute;

// In milliseconds of server time; zero or less means that the gift has not come yet.
int64_t LastPushTime(const PushGiftPrototype& gift) {
  return SettingUtil::GetPlayerLong(Key::GiftLastPushTime, gift.Id);
}

// How many of its family nobody has taken. A gift without one rests for itself only.
int UnsoldOf(const PushGiftPrototype& gift) {
  return gift.CDType2 == 0 ? 0 : SettingUtil::GetPlayerInt(Key::GiftTypeRechargeTag, gift.CDType2);
}

int64_t RestOfFamily(int unsold) {
  if (unsold <= 2) return 30 * Minute;
  // Integer division makes steps of three: 3 to 5 unsold rest 1 day, 6 to 8 rest 2, 9 to 11 rest
  // 4, 12 to 14 rest 8, and from 15 on it stays at 16.
  return (int64_t{1} << std::min(unsold / 3 - 1, 4)) * Day;
}

bool MayComeAgain(const PushGiftPrototype& gift) {
  const int64_t last = LastPushTime(gift);
  if (last <= 0) return true;
  const int unsold = UnsoldOf(gift);
  const auto n = static_cast<float>(unsold);
  // The factor grows with the square of the unsold count: 1 for none, 1.6 for two, 2.2 for three,
  // and the cap of 4 from five on.
  const double factor = std::min(1 + 0.1f * n + 0.1f * n * n, 4.f);
  // At least as long as the gift waits, so that it isn't triggered again while it still lies
  // there.
  int64_t rest =
      std::max(gift.Duration * Second, static_cast<int64_t>(static_cast<double>(gift.CD * Second) * factor));
  if (gift.CDType2 != 0) rest = std::max(rest, RestOfFamily(unsold));
  return TimeUtils::GetServerTimeMS() > last + rest;
}

// --- Whether one comes ---

// How much a gift fits, or none when a condition that must hold does not.
std::optional<int> PriorityOf(const PushGiftPrototype& gift, const PushGiftTrigger& trigger) {
  constexpr int mustHold = 1;
  if (gift.Trigger != trigger.Type || IsSoldOut(gift) || !MayComeAgain(gift)) return {};
  // Optional conditions that hold add to the gift's own priority: 10 with one of 5 gives 15. Those
  // that must hold add nothing and can only rule the gift out.
  int priority = gift.Priority;
  for (int id : gift.Conditions) {
    // Starts as false, so a condition that throws for lack of parameters counts as one that
    // doesn't hold.
    bool holds = false;
    engine::Guarded([&] { holds = PushGiftConditionDatas[id].Holds(trigger); });
    if (holds && PushGiftConditionDatas[id].Level != mustHold)
      priority += PushGiftConditionDatas[id].Priority;
    if (!holds && PushGiftConditionDatas[id].Level == mustHold) return {};
  }
  return priority;
}

// A parcel that a battle's end brings comes after the battle's own windows.
engine::Routine ShowWhenNoBattleIsOn(int id) {
  while (StageManager::FindBattle()) co_await engine::NextFrame();
  DialogManager::QueueDialog<PushGiftPackageDialog>()->ShowReward(id);
}

// --- Where they wait ---

template <size_t place>
bool IsWaiting() {
  return PushGiftPackage::ShowingPushGiftList().size() > place;
}
template <size_t place>
void Open() {
  DialogManager::PopDialog<PushGiftPackageDialog>()->ShowReward(
      PushGiftPackage::ShowingPushGiftList().at(place)->Id);
}
// The main screen has a button for each of two.
const FeatureDoor firstDoor("PushGift", &Open<0>, {.IsOnOffer = &IsWaiting<0>, .HasNews = &IsWaiting<0>});
const FeatureDoor secondDoor("SecondPushGift", &Open<1>,
                             {.IsOnOffer = &IsWaiting<1>, .HasNews = &IsWaiting<1>});

// On such a button: how long the parcel still waits.
class PushGiftTimeLeft final : public Refreshed {
 public:
  // Index into the waiting list. When the first parcel goes, the second moves up to place 0 and so
  // to the first button.
  int Place = 0;
  FIELDS(Refreshed, Place)

  void Refresh() override {
    const auto waiting = PushGiftPackage::ShowingPushGiftList();
    if (Place < std::ssize(waiting)) Get<Countdown>()->ShowUntil(PushGiftPackage::GetEnd(*waiting[Place]));
  }
  bool IsTimed() const override { return true; }
};

REGISTER(PushGiftTimeLeft)

}  // namespace

const Command<GiftInfoRequest> GiftInfoCommand("recharge.giftInfo", {.HasSpinner = false});

const Command<BuyGiftRequest, BuyGiftResponse> DiamondBuyGiftCommand("buy.gift", [](const auto& request,
                                                                                    const auto& reply) {
  Purchases().GiftBuyCount = {reply.giftbuyinfo().begin(), reply.giftbuyinfo().end()};
  // IsSoldOut counts these gifts by their product even when diamonds paid for them, so the
  // product's data must be renewed too.
  if (PushGiftDatas[request.giftid()].GiftPurchaseType == EGiftPurchaseType::BOTH_RECHARGE_AND_DIAMOND)
    Purchases().RefreshRechargeData(reply.rechargeinfo());
  RewardManager::HandleRewardList(reply.rewardlist());
});

// The money may be confirmed long after the player has closed the window, and the parcel is sold out by then.
static const DeliveryFollowUp paid([](int product) {
  // The delivery names a product, not a gift, so each gift that sells it is marked as taken.
  for (const PushGiftPrototype& gift : PushGiftDatas) {
    if (gift.GiftPurchaseType == EGiftPurchaseType::DIAMOND_ONLY || gift.RechargeId != product) continue;
    SettingUtil::SetPlayerInt(Key::GiftRecharge, 1, gift.Id);
    // Ends the row of unsold parcels, and the family's rest falls back to its shortest.
    SettingUtil::SetPlayerInt(Key::GiftTypeRechargeTag, 0, gift.CDType2);
  }
});

void PushGiftPackage::TriggerPushGift(const PushGiftTrigger& trigger) {
  const PushGiftPrototype* best = nullptr;
  // The lowest int, so that a gift with a negative priority can still win. On a tie the earlier
  // row stays.
  int highest = std::numeric_limits<int>::min();
  for (const PushGiftPrototype& gift : PushGiftDatas) {
    auto priority = PriorityOf(gift, trigger);
    if (!priority || *priority <= highest) continue;
    best = &gift;
    highest = *priority;
  }
  if (best) PopGift(best->Id);
}

// Checks neither limit nor rest nor conditions; those belong to TriggerPushGift.
void PushGiftPackage::PopGift(int id) {
  const PushGiftPrototype* gift = PushGiftDatas.Find(id);
  if (!gift) return LoggerHelper::Error("No Push Gift Id = " + std::to_string(id));
  SettingUtil::SetPlayerLong(Key::GiftLastPushTime, TimeUtils::GetServerTimeMS(), id);
  SettingUtil::SetPlayerInt(Key::GiftRecharge, 0, id);
  // Each arrival counts as unsold until a payment sets the count to 0. For a gift without a family
  // the number goes under key 0, which UnsoldOf doesn't read.
  SettingUtil::SetPlayerInt(Key::GiftTypeRechargeTag, UnsoldOf(*gift) + 1, gift->CDType2);
  DialogManager::Instance()->StartRoutine(ShowWhenNoBattleIsOn(id));
}

std::vector<const PushGiftPrototype*> PushGiftPackage::ShowingPushGiftList() {
  return PushGiftDatas.FindAll([](const PushGiftPrototype& gift) {
    return LastPushTime(gift) > 0 && TimeUtils::IsAhead(GetEnd(gift)) && !IsSoldOut(gift) &&
           SettingUtil::GetPlayerInt(Key::GiftRecharge, gift.Id) <= 0;
  });
}

int64_t PushGiftPackage::GetEnd(const PushGiftPrototype& gift) {
  // Duration is in seconds, the clock in milliseconds: 60 adds 60,000.
  return LastPushTime(gift) + gift.Duration * Second;
}

}  // namespace game
