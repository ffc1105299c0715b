#include "hero.pb.h"
#include "init.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "net/Command.h"
#include "server/Answer.h"
#include "testing/ServerTest.h"

namespace game {

namespace {

// Raises the level of a card.
const Command<UpgradeHeroLevelRequest, UpgradeHeroLevelResponse> TrainCommand(
    "test.train", [](const UpgradeHeroLevelResponse& reply) { PlayerData::Get().UpdateHero(reply.hero()); });
const server::Answer train(TrainCommand, [](server::Player& player, const auto& request, auto& reply) {
  for (::Hero& card : *player.Kept<Init>().mutable_hero()) {
    if (card.uuid() != request.herouuid()) continue;
    card.set_herolevel(card.herolevel() + request.count());
    *reply.mutable_hero() = card;
  }
});

class ServerHeroesTest : public ServerTest {
 protected:
  void Train(const HeroData& card, int levels) {
    UpgradeHeroLevelRequest request;
    request.set_herouuid(card.Uuid);
    request.set_count(levels);
    TrainCommand.Send(request);
  }
};

TEST_F(ServerHeroesTest, ATrainedCardIsTheSameAfterALostConnection) {
  Login();
  PlayerData& player = PlayerData::Get();
  EXPECT_EQ(player.HeroDic().Size(), PlayerOnServer->Kept<Init>().hero_size());
  auto oda = player.GetPlayerHerosByConfigID("oda_01").at(0);
  int life = oda->HP();
  Train(*oda, 2);
  ASSERT_TRUE(PlayUntil([&] { return oda->Level == 3; }));
  EXPECT_GT(oda->HP(), life);

  // The answer is lost with the connection: it comes once more, and so does the state of the player.
  Server.Misbehave.Drop = 1;
  Train(*oda, 2);
  ASSERT_TRUE(PlayUntil([&] { return PlayerOnServer->Kept<Init>().hero(1).herolevel() == 5; }));
  Server.Misbehave.Drop = 0;
  Server.Disconnect();
  ASSERT_TRUE(PlayUntil([&] { return oda->Level == 5; }));
  Play(10);
  EXPECT_EQ(oda->Level, 5);
  EXPECT_EQ(player.GetPlayerHero(oda->Uuid), oda);
}

}  // namespace

}  // namespace game
