/*
 * Carries a real-money purchase from order to delivery. StartRecharge asks the server for an order
 * and passes its token to the platform's payment. The goods come on a separate path, a push whose
 * handler updates the player's recharge records, hands out the rewards and then runs the steps
 * that features registered through DeliveryFollowUp. The two paths share no state, so a delivery
 * needs no StartRecharge before it.
 */
#include "features/shop/Recharge.h"

#include "data/GameConfig.h"
#include "features/shop/NewShopDialog.h"
#include "features/shop/PackageDetailDialog.h"
#include "features/shop/PlayerRecharges.h"
#include "features/shop/RechargePrototype.h"
#include "features/shop/ShopManager.h"
#include "foundation/NumberTexts.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "net/Push.h"
#include "platform/AppEventLogTraceManager.h"
#include "platform/PlatformManager.h"
#include "recharge.pb.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

const Command<CreateOrderRequest, CreateOrderResponse> CreateOrderCommand("recharge.createOrder");

void StartRecharge(int rechargeId, engine::Callback<void(bool isPaid)> done) {
  if (!GameConfig::Get().IAP.Enabled) {
    TipDialog::Refuse("UI_ERROR_IAP_UNAVAILABLE");
    if (done) done(false);
    return;
  }
  ::CreateOrderRequest request;
  request.set_rechargeid(rechargeId);
  // The id and the callback are captured by value, because the answer can come after this function
  // has returned.
  CreateOrderCommand.Send(request, {engine::Nobody, [=](const ::CreateOrderResponse& order) {
                                      PlatformManager::CurPlatform()->Pay(rechargeId, order.token(), done);
                                    }});
}

std::string PriceOfRecharge(int rechargeId) {
  return MoneyText(PlatformManager::GetRechargeCurrencyCode(rechargeId),
                   PlatformManager::GetRechargePrice(rechargeId));
}

namespace {

// Filled while the program starts.
std::multimap<int, DeliveryFollowUp::Steps>& FollowUps() {
  // Built at the first call, so a DeliveryFollowUp in another .cpp file can register no matter
  // which file's statics are set up first.
  static std::multimap<int, DeliveryFollowUp::Steps> followUps;
  return followUps;
}

std::vector<void (*)(int product)>& FollowUpsOfAny() {
  static std::vector<void (*)(int product)> followUps;
  return followUps;
}

void UpdateRecharges(PlayerData& player, const ::RechargeAwardResponse& delivery) {
  auto& recharges = player.Record<PlayerRecharges>();
  recharges.RefreshRechargeData(delivery.rechargeinfo());
  // Summed anew from the counts just refreshed: a product at 6 bought three times and one at 30
  // bought once give 48.
  recharges.TotalRecharge = 0;
  for (const auto& product : recharges.RechargeDataList())
    recharges.TotalRecharge += product->Proto->DefaultRMBPrice * product->TotalBuyCount;
}

// What the player has paid for.
const Push<::RechargeAwardResponse> delivery("push.rechargeAward", [](const auto& delivery) {
  constexpr int longestCard = 999;
  PlayerData& player = PlayerData::Get();
  int product = delivery.rechargeid();
  // Records come first and rewards second, so the follow-ups below find the model up to date.
  UpdateRecharges(player, delivery);
  // Its card is worth a longer look.
  RewardManager::HandleRewardList(delivery.rewards(), {.ForceShowTime = product == longestCard ? 3.f : 0});
  for (const auto& [id, follow] : FollowUps())
    if (id == product) engine::Guarded(follow);
  for (auto follow : FollowUpsOfAny()) engine::Guarded([&] { follow(product); });
  if (auto* package = DialogManager::FindDialog<PackageDetailDialog>()) package->CloseDialog();
  if (DialogManager::FindDialog<NewShopDialog>()) ShopManager::ReFreshAll();
  // A delivery with a price of 0 still brings its rewards, but doesn't count as a recharge for the
  // tasks.
  if (delivery.price() > 0) player.OnUpdateTaskCount({ETaskType::RechargeCount});
  AppEventLogTraceManager::LogPaySuccessEvent(product);
});

}  // namespace

DeliveryFollowUp::DeliveryFollowUp(std::initializer_list<int> products, Steps steps) {
  // Each product gets its own entry, so a delivery of 998 runs steps registered for 997, 998 and
  // 999 once.
  for (int product : products) FollowUps().emplace(product, steps);
}

DeliveryFollowUp::DeliveryFollowUp(void (*steps)(int product)) {
  FollowUpsOfAny().push_back(steps);
}

}  // namespace game
