/*
 * Buys stamina, ferry tokens, arena tickets and a tavern key from the test server, and checks that
 * each purchase adds its goods and takes its price exactly once. The fixture signs in, changes the
 * stamina kept on the server and only then logs in, so the player starts with the changed amount.
 */
#include "buy.pb.h"
#include "features/tickets/PurchaseCommands.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "testing/ServerTest.h"

namespace game {
namespace {

class PurchasesTest : public ServerTest {
 protected:
  PurchasesTest() {
    SignIn();
    for (Resource& resource : *PlayerOnServer->Kept<Init>().mutable_resource())
      if (resource.configid() == Stamina) {
        resource.set_count(5);
        resource.set_lastrefreshtime(TimeUtils::GetTimeMS());
      }
    Login();
  }

  static constexpr int Stamina = 4, ArenaTicket = 1005, FerryToken = 2001, TavernKey = 4001;
};

TEST_F(PurchasesTest, WhatIsSoldAtAnyTimeIsPaidOnce) {
  BuyArenaTicketRequest two;
  two.set_buycount(2);
  BuyKeyRequest oneKey;
  oneKey.set_type(static_cast<int>(KeyKind::Tavern));
  oneKey.set_buycount(1);
  struct {
    std::function<void()> Buy;
    Price Bought, Paid;
  } purchases[] = {
      {[] { BuyPhysicalCmd.Send(); },
       {ERewardType::ResourceType, Stamina, 60},
       Price::Rising("BuyStamina", 0)},
      {[] { BuySkipCommand.Send(); }, {ERewardType::ItemType, FerryToken, 5}, Price::Rising("BuySkip", 0)},
      {[&] { BuyArenaTicketCommand.Send(two); },
       {ERewardType::ResourceType, ArenaTicket, 2},
       Price::Rising("ArenaTicket", 0, 2)},
      {[&] { BuyKeyCommand.Send(oneKey); },
       {ERewardType::ItemType, TavernKey, 1},
       PriceOfKeys(KeyKind::Tavern, 1)},
  };
  // The rising prices are those for 0 earlier purchases, so a second row of the same kind would
  // need a higher count.
  for (const auto& [buy, bought, paid] : purchases) {
    SCOPED_TRACE(bought.Id);
    // Read before the purchase, because the checks compare differences: 5 stamina owned and 60
    // bought must make 65.
    const int64_t owned = bought.Owned(), money = paid.Owned();
    buy();
    Play(3);
    EXPECT_EQ(bought.Owned(), owned + bought.Amount);
    EXPECT_EQ(paid.Owned(), money - paid.Amount);
  }
}

}  // namespace
}  // namespace game
