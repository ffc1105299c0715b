#include "features/purchases/PurchaseCommands.h"

#include "buy.pb.h"
#include "features/purchases/PlayerPurchases.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"

namespace game {

namespace {

PlayerPurchases& Purchases() {
  return PlayerData::Get().Record<PlayerPurchases>();
}

template <class Reply>
void PayAndTake(const Reply& reply) {
  PlayerData::Get().SpendPlayerRes(reply.costlist());
  RewardManager::HandleRewardList(reply.rewardlist());
}

}  // namespace

const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand("buy.buyKey", &PayAndTake<BuyKeyResponse>);

const Command<Nothing, BuyStrengthResponse> BuyPhysicalCmd("buy.buyStrength", [](const auto& reply) {
  ++Purchases().BuyPhySicalTimes;
  PayAndTake(reply);
});

const Command<Nothing, BuySweepTicketResponse> BuySkipCommand("buy.buySweepTicket", [](const auto& reply) {
  ++Purchases().BuySkipTimes;
  PayAndTake(reply);
});

const Command<BuyArenaTicketRequest, BuyArenaTicketResponse> BuyArenaTicketCommand(
    "buy.buyArenaTicket", [](const auto& request, const auto& reply) {
      Purchases().BuyArenaTicketTimers += request.buycount();
      PayAndTake(reply);
    });

}  // namespace game
