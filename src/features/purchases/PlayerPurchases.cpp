/*
 * Replaces the whole record of purchase counts with the server's figures at each login, so no
 * count from an earlier session lingers.
 */
#include "features/purchases/PlayerPurchases.h"

#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"

namespace game {

const LoginStep purchases(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<PlayerPurchases>() = {.BuyPhySicalTimes = state.buystrengthcount(),
                                      .BuySkipTimes = state.buysweepticketcount(),
                                      .BuyArenaTicketTimers = state.buyarenaticketcount()};
});

}  // namespace game
