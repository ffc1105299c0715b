/*
 * Keeps the player's guest card in step with the server. Card info is fetched at login and again
 * after products 997 to 999 are delivered; HandleInfo() rebuilds the record from the reply and
 * passes the end time on to the privileges. A claim stamps LastReceiveTime, which
 * CanReceiveDailyReward() weighs together with EndTime for the red points. Product 996 takes a
 * path of its own and touches no card record.
 */
#include "features/guestcards/PlayerMonthCard.h"

#include "features/jobs/BountyCommands.h"
#include "features/shop/NewShopDialog.h"
#include "features/shop/PlayerRecharges.h"
#include "features/shop/Recharge.h"
#include "features/stamina/PhysicalManager.h"
#include "foundation/TimeUtils.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/PrivilegePrototype.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "model/UnLockManager.h"
#include "recharge.pb.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

constexpr int GUEST_CARD = 1;  // the only type there is

const LoginStep fetchCard(LoginStep::LoggedIn,
                          [](PlayerData&, const ::Init&) { GetMonthCardCommand.Fetch(); });

// With a card there is more stamina, and the board has more jobs.
const DeliveryFollowUp cards({997, 998, 999}, [] {
  PlayerData::Get().OnUpdateTaskCount({ETaskType::RechargeWeek});
  // Jobs and stamina are requested from the reply's callback, so the server has answered about the
  // card before either is asked for. The job board is skipped while its function is locked;
  // stamina is synced regardless.
  GetMonthCardCommand.Fetch({engine::Nobody, [](const auto&) {
                               if (UnLockManager::IsFunctionOpen(FunctionType::BOUNTY))
                                 GetBountyInfoCommand.Fetch();
                               PhysicalManager::Instance()->SyncPhysical();
                             }});
});

// A recharge product id, whereas the constant of the same name in MonthCardDialog.cpp is a card
// id.
constexpr int OLD_HAND = 996;
// A purchase from an earlier session brings no delivery now, so ownership is read from the
// recharge record; no record means nothing to update.
const LoginStep oldHandBought(LoginStep::LoggedIn, [](PlayerData& player, const ::Init&) {
  auto product = player.Record<PlayerRecharges>().GetRechargeDataById(OLD_HAND);
  if (product && product->BuyCount > 0) player.OnUpdateSpeedUpAndAiPrivilegeData();
});
const DeliveryFollowUp oldHand({OLD_HAND}, [] {
  PlayerData::Get().OnUpdateSpeedUpAndAiPrivilegeData();
  if (DialogManager::FindDialog<NewShopDialog>())
    DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::ONE,
                                                       "Shop/BattlePrivilege/Buy");
});

constexpr int SHELF = 4;  // the shop's

bool HasPresent() {
  return PlayerData::Get().Record<PlayerMonthCard>().CanReceiveDailyReward();
}
// Opens the shop directly at shelf 4, and is on offer only while the shop's own door is open.
const FeatureDoor door("MonthCard", [] { DialogManager::PopDialog<NewShopDialog>()->SetData(SHELF); },
                       {.IsOnOffer = [] { return FeatureDoor::IsOpen("SHOP"); }});
const RedPointCondition present(RedPointFunctionBranch::HasMoncardReward, &HasPresent);
// Lights up for the whole shop (0) and for shelf 4. For shelf 2 it answers false without looking
// at the card.
const RedPointCondition presentInShop(RedPointFunctionBranch::HasFreeShopItem, [](int64_t groupOrList) {
  constexpr int wholeShop = 0;
  return (groupOrList == wholeShop || groupOrList == SHELF) && HasPresent();
});

}  // namespace

const Command<Nothing, CardInfoResponse> GetMonthCardCommand("recharge.cardInfo", [](const auto& reply) {
  PlayerData::Get().Record<PlayerMonthCard>().HandleInfo(reply);
});

const Command<ReceiveCardRewardRequest, ReceiveCardRewardResponse> ReceiveCardRewardCommand(
    "recharge.receiveCardReward", [](const auto& reply) {
      // Stamped before the rewards are handled, so that code run by HandleRewardList() already
      // finds the present taken.
      PlayerData::Get().Record<PlayerMonthCard>().LastReceiveTime = TimeUtils::GetServerTimeMS();
      RewardManager::HandleRewardList(reply.rewards());
    });

// Starts from a blank record, so a reply without a guest card also clears an earlier one. The
// first entry of the right type wins.
void PlayerMonthCard::HandleInfo(const ::CardInfoResponse& info) {
  *this = {};
  for (const ::CardInfo& card : info.cardlist()) {
    if (card.cardtype() != GUEST_CARD) continue;
    EndTime = card.endtime();
    // The reply tells that today's present is taken, not when. The present time will do, as only
    // its day is compared.
    if (card.isreceive()) LastReceiveTime = TimeUtils::GetServerTimeMS();
    break;
  }
  constexpr int ofGuestCards = 3;
  // Runs without a card too, and then hands on an end time of 0.
  for (const PrivilegePrototype& row : PrivilegeDatas)
    if (row.Type == ofGuestCards) PlayerData::Get().UpdateLocalPrivilege(row.Id, EndTime);
}

// Worked out on each call, so a card that runs out needs no reset of EndTime.
bool PlayerMonthCard::IsHasMonthCard() const {
  return TimeUtils::IsAhead(EndTime);
}

// Rounds down and never goes below 0: 36 hours left give 1, and 23 hours give 0. Since 0 also
// comes back without a card, IsHasMonthCard() must tell the two apart.
int PlayerMonthCard::GetRemainingTime() const {
  constexpr int64_t day = 86'400'000;
  return static_cast<int>(std::max<int64_t>(TimeUtils::GetLeftTimeFromServer(EndTime), 0) / day);
}

// Turns true again by itself on the next day, as long as the card still runs.
bool PlayerMonthCard::CanReceiveDailyReward() const {
  return IsHasMonthCard() && !TimeUtils::IsOneDay(LastReceiveTime);
}

}  // namespace game
