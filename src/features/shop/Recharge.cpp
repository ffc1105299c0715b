#include "features/shop/Recharge.h"

#include "features/shop/NewShopDialog.h"
#include "features/shop/PlayerRecharges.h"
#include "features/shop/RechargePrototype.h"
#include "features/shop/ShopManager.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "net/Push.h"
#include "platform/AppEventLogTraceManager.h"
#include "platform/PlatformManager.h"
#include "recharge.pb.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

const Command<CreateOrderRequest, CreateOrderResponse> CreateOrderCommand("recharge.createOrder");

void StartRecharge(int rechargeId, engine::Callback<void(bool isPaid)> done) {
  ::CreateOrderRequest request;
  request.set_rechargeid(rechargeId);
  CreateOrderCommand.Send(request, {engine::Nobody, [=](const ::CreateOrderResponse& order) {
                                      PlatformManager::CurPlatform()->Pay(rechargeId, order.token(), done);
                                    }});
}

namespace {

void UpdateRecharges(PlayerData& player, const ::RechargeAwardResponse& delivery) {
  auto& recharges = player.Record<PlayerRecharges>();
  recharges.RefreshRechargeData(delivery.rechargeinfo());
  recharges.TotalRecharge = 0;
  for (const auto& product : recharges.RechargeDataList())
    recharges.TotalRecharge += product->Proto->DefaultRMBPrice;
}

void GrantBattlePrivileges(PlayerData& player) {
  player.OnUpdateSpeedUpAndAiPrivilegeData();
  if (DialogManager::FindDialog<NewShopDialog>())
    DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::ONE,
                                                       "Shop/BattlePrivilege/Buy");
}

// What the player has paid for.
const Push<::RechargeAwardResponse> delivery("push.rechargeAward", [](const auto& delivery) {
  constexpr int battlePrivileges = 996, firstCard = 997, lastCard = 999;
  PlayerData& player = PlayerData::Get();
  int product = delivery.rechargeid();
  UpdateRecharges(player, delivery);
  // Its card is worth a longer look.
  RewardManager::HandleRewardList(delivery.rewards(), {.ForceShowTime = product == lastCard ? 3.f : 0});
  if (product == battlePrivileges) GrantBattlePrivileges(player);
  if (DialogManager::FindDialog<NewShopDialog>()) ShopManager::ReFreshAll();
  if (product >= firstCard && product <= lastCard) player.OnUpdateTaskCount({ETaskType::RechargeWeek});
  if (delivery.price() > 0) player.OnUpdateTaskCount({ETaskType::RechargeCount});
  AppEventLogTraceManager::LogPaySuccessEvent(product);
});

}  // namespace

}  // namespace game
