#include "buy.pb.h"
#include "data/CostPrototype.h"
#include "data/SystemPrototype.h"
#include "features/purchases/PurchaseCommands.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/Price.h"
#include "server/AdvertGift.h"
#include "server/Answer.h"
#include "server/NewDay.h"

namespace server {

namespace {

constexpr int NoMore = 12, Full = 107;

const Answer keys(game::BuyKeyCommand, [](Player& player, const auto& request, auto& reply) {
  constexpr int tavernKeys = 18, goldenKeys = 60, golden = 2, goods = 3;
  const int row = (request.type() == golden ? goldenKeys : tavernKeys) + (request.buycount() == 1 ? 0 : 1);
  const std::vector<int>& offer = game::SystemDatas[row].Para;
  player.Pay({offer.begin() + goods, offer.end()}, reply);
  player.Give({offer.begin(), offer.begin() + goods}, reply);
});

template <class Reply>
void GiveStamina(Player& player, Reply& reply) {
  constexpr int ofAPurchase = 11;  // a row of the system table
  player.Give({ResourceType, Stamina, game::SystemPara(ofAPurchase)}, reply);
}

const Answer stamina(game::BuyPhysicalCmd, [](Player& player, const auto&, auto& reply) {
  auto& state = player.Kept<Init>();
  for (const Resource& resource : state.resource())
    if (resource.configid() == Stamina && resource.count() >= player.StaminaLimit()) throw Refusal(Full);
  player.Pay(game::Price::Rising("BuyStamina", state.buystrengthcount()), reply);
  state.set_buystrengthcount(state.buystrengthcount() + 1);
  GiveStamina(player, reply);
});
const AdvertGift staminaForAdvert(12, [](Player& player, const std::string&, AdvertInfoPush& reward) {
  GiveStamina(player, reward);
});

const Answer ferryTokens(game::BuySkipCommand, [](Player& player, const auto&, auto& reply) {
  constexpr int handful = 51;  // a row of the system table
  auto& state = player.Kept<Init>();
  if (game::CostDatas["BuySkip"].Left(state.buysweepticketcount()) <= 0) throw Refusal(NoMore);
  player.Pay(game::Price::Rising("BuySkip", state.buysweepticketcount()), reply);
  state.set_buysweepticketcount(state.buysweepticketcount() + 1);
  player.Give(game::SystemDatas[handful].Para, reply);
});

const Answer arenaTickets(game::BuyArenaTicketCommand, [](Player& player, const auto& request, auto& reply) {
  auto& state = player.Kept<Init>();
  const int left = game::CostDatas["ArenaTicket"].Left(state.buyarenaticketcount());
  if (request.buycount() < 1 || request.buycount() > left) throw Refusal(NoMore);
  player.Pay(game::Price::Rising("ArenaTicket", state.buyarenaticketcount(), request.buycount()), reply);
  state.set_buyarenaticketcount(state.buyarenaticketcount() + request.buycount());
  player.Give({ResourceType, ArenaTicket, request.buycount()}, reply);
});

}  // namespace

// Those that rise with each purchase begin again at the first one on the next day.
void Player::RenewPrices() {
  auto& state = Kept<Init>();
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (state.servertime() / Day == now / Day) return;
  state.set_servertime(now);
  state.clear_buystrengthcount();
  state.clear_buysweepticketcount();
  state.clear_buyarenaticketcount();
}

}  // namespace server
