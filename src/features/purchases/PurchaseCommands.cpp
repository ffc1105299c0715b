/*
 * Defines the purchase requests and what their replies change. Where a count is kept it goes up
 * first, then the rewards are handled. Nothing is counted at sending.
 */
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

}  // namespace

const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand("buy.buyKey", [](const auto& reply) {
  RewardManager::HandleRewardList(reply.rewardlist());
});

const Command<Nothing, BuyStrengthResponse> BuyPhysicalCmd("buy.buyStrength", [](const auto& reply) {
  ++Purchases().BuyPhySicalTimes;
  RewardManager::HandleRewardList(reply.rewardlist());
});

const Command<Nothing, BuySweepTicketResponse> BuySkipCommand("buy.buySweepTicket", [](const auto& reply) {
  // Raised before the rewards are handled, so that whatever they refresh already reads the next
  // price.
  ++Purchases().BuySkipTimes;
  RewardManager::HandleRewardList(reply.rewardlist());
});

const Command<BuyArenaTicketRequest, BuyArenaTicketResponse> BuyArenaTicketCommand(
    "buy.buyArenaTicket", [](const auto& request, const auto& reply) {
      // The amount stands only in the request: 2 bought before and a buycount of 3 make 5.
      Purchases().BuyArenaTicketTimers += request.buycount();
      RewardManager::HandleRewardList(reply.rewardlist());
    });

}  // namespace game
