#include "buy.pb.h"
#include "data/CostPrototype.h"
#include "features/tickets/PurchaseCommands.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/Price.h"
#include "server/AdvertGift.h"
#include "server/Answer.h"
#include "server/NewDay.h"

namespace server {

namespace {

constexpr int Full = 107;

const Answer keys(game::BuyKeyCommand, [](Player& player, const auto& request, auto& reply) {
  const auto kind = static_cast<game::KeyKind>(request.type());
  player.Pay(game::PriceOfKeys(kind, request.buycount()), reply);
  player.Give(game::KeysOnSale(kind, request.buycount()), reply);
});

const Answer stamina(game::BuyPhysicalCmd, [](Player& player, const auto&, auto& reply) {
  auto& state = player.Kept<Init>();
  for (const Resource& resource : state.resource())
    if (resource.configid() == Stamina && resource.count() >= player.StaminaLimit()) throw Refusal(Full);
  player.Pay(game::Price::Rising("BuyStamina", state.buystrengthcount()), reply);
  state.set_buystrengthcount(state.buystrengthcount() + 1);
  player.Give(game::StaminaOnSale(), reply);
});
const AdvertGift staminaForAdvert(12, [](Player& player, const std::string&, AdvertInfoPush& reward) {
  player.Give(game::StaminaOnSale(), reward);
});

const Answer ferryTokens(game::BuySkipCommand, [](Player& player, const auto&, auto& reply) {
  auto& state = player.Kept<Init>();
  if (game::CostDatas["BuySkip"].Left(state.buysweepticketcount()) <= 0) throw Refusal(NoMoreToBuy);
  player.Pay(game::Price::Rising("BuySkip", state.buysweepticketcount()), reply);
  state.set_buysweepticketcount(state.buysweepticketcount() + 1);
  player.Give(game::FerryTokensOnSale(), reply);
});

const Answer arenaTickets(game::BuyArenaTicketCommand, [](Player& player, const auto& request, auto& reply) {
  auto& state = player.Kept<Init>();
  const int left = game::CostDatas["ArenaTicket"].Left(state.buyarenaticketcount());
  if (request.buycount() < 1 || request.buycount() > left) throw Refusal(NoMoreToBuy);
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
