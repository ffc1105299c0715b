/*
 * Sends purchases to the server and reads from the design tables what they bring and cost. Replies
 * for stamina, ferry tokens and arena tickets raise the counts in PlayerPurchases, from which the
 * next price is worked out; keys keep no count.
 */
#include "features/tickets/PurchaseCommands.h"

#include "buy.pb.h"
#include "data/SystemPrototype.h"
#include "features/tickets/PlayerPurchases.h"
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
  // Counted before the rewards are handled, so code that runs meanwhile already reads the new
  // count.
  ++Purchases().BuyPhySicalTimes;
  RewardManager::HandleRewardList(reply.rewardlist());
});

const Command<Nothing, BuySweepTicketResponse> BuySkipCommand("buy.buySweepTicket", [](const auto& reply) {
  ++Purchases().BuySkipTimes;
  RewardManager::HandleRewardList(reply.rewardlist());
});

const Command<BuyArenaTicketRequest, BuyArenaTicketResponse> BuyArenaTicketCommand(
    "buy.buyArenaTicket", [](const auto& request, const auto& reply) {
      // One order can be for several tickets, so the request's number is added: an order of 2
      // takes the count from 0 to 2.
      Purchases().BuyArenaTicketTimers += request.buycount();
      RewardManager::HandleRewardList(reply.rewardlist());
    });

const std::vector<int>& StaminaOnSale() {
  constexpr int row = 200;
  return SystemDatas[row].Para;
}

const std::vector<int>& FerryTokensOnSale() {
  constexpr int row = 51;
  return SystemDatas[row].Para;
}

// One row has what there is, and behind it the price.
static std::vector<int> PartOfOffer(KeyKind kind, int count, int part) {
  constexpr int tavern = 18, golden = 60;
  // Any count but 1 takes the next row: one golden key reads row 60, ten read row 61, ten tavern
  // keys row 19.
  const int row = (kind == KeyKind::Golden ? golden : tavern) + (count == 1 ? 0 : 1);
  // Part 0 reads places 0 to 2 of the row, part 1 places 3 to 5.
  return {SystemPara(row, 3 * part), SystemPara(row, 3 * part + 1), SystemPara(row, 3 * part + 2)};
}

std::vector<int> KeysOnSale(KeyKind kind, int count) {
  return PartOfOffer(kind, count, 0);
}

Price PriceOfKeys(KeyKind kind, int count) {
  return PartOfOffer(kind, count, 1);
}

}  // namespace game
