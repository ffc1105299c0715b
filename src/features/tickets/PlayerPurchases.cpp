/*
 * Takes the counts of purchases from the server's state at each login and clears them at the daily
 * reset.
 */
#include "features/tickets/PlayerPurchases.h"

#include "init.pb.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"

namespace game {

const LoginStep purchases(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  // The whole record is replaced, so nothing counted before this login is added to the server's
  // numbers.
  player.Record<PlayerPurchases>() = {.BuyPhySicalTimes = state.buystrengthcount(),
                                      .BuySkipTimes = state.buysweepticketcount(),
                                      .BuyArenaTicketTimers = state.buyarenaticketcount()};
});

// What gets dearer costs the first price again.
const DailyReset prices([] { PlayerData::Get().Record<PlayerPurchases>() = {}; }, DailyReset::AtMidnight);

}  // namespace game
