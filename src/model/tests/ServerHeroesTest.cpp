/*
 * Plays cards and formations against a test server and breaks the connection at awkward moments.
 * Two commands of its own, train and recruit, change the Init kept on the server and send the card
 * back, which PlayerData then takes over. While Misbehave.Drop is 1 answers get lost, and
 * Disconnect() leads to a new login. Tests wait with PlayUntil() for a state to be reached, and
 * with Play(10) where later messages could still spoil it.
 */
#include "formation.pb.h"
#include "hero.pb.h"
#include "init.pb.h"
#include "model/FormationCommands.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"
#include "net/Command.h"
#include "player.pb.h"
#include "server/Answer.h"
#include "testing/ServerTest.h"

namespace game {

namespace {

// Raises the level of a card.
const Command<UpgradeHeroLevelRequest, UpgradeHeroLevelResponse> TrainCommand(
    "test.train", [](const UpgradeHeroLevelResponse& reply) { PlayerData::Get().UpdateHero(reply.hero()); });
const server::Answer train(TrainCommand, [](server::Player& player, const auto& request, auto& reply) {
  for (::Hero& card : *player.Kept<Init>().mutable_hero()) {
    // An unknown uuid changes nothing and leaves the reply without a card.
    if (card.uuid() != request.herouuid()) continue;
    card.set_herolevel(card.herolevel() + request.count());
    *reply.mutable_hero() = card;
  }
});

// Gives the player a card of a unit.
const Command<ModifyNameRequest, UpgradeHeroLevelResponse> RecruitCommand(
    "test.recruit",
    [](const UpgradeHeroLevelResponse& reply) { PlayerData::Get().UpdateHero(reply.hero()); });
const server::Answer recruit(RecruitCommand, [](server::Player& player, const auto& request, auto& reply) {
  ::Hero& card = *player.Kept<Init>().add_hero();
  // The new card is already counted here: with four cards before, it gets 100 + 5 = 105.
  card.set_uuid(100 + player.Kept<Init>().hero_size());
  card.set_configid(request.playername());
  card.set_herolevel(1);
  card.set_star(1);
  *reply.mutable_hero() = card;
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
  // Waiting for the level on the server makes sure that the request has arrived and only its
  // answer is missing.
  ASSERT_TRUE(PlayUntil([&] { return PlayerOnServer->Kept<Init>().hero(1).herolevel() == 5; }));
  Server.Misbehave.Drop = 0;
  Server.Disconnect();
  ASSERT_TRUE(PlayUntil([&] { return oda->Level == 5; }));
  // Leaves time for a second training to show: carried out twice, the request would lead to level
  // 7.
  Play(10);
  EXPECT_EQ(oda->Level, 5);
  EXPECT_EQ(player.GetPlayerHero(oda->Uuid), oda);
}

TEST_F(ServerHeroesTest, NewCardsJoinTheFormationWhileThereIsRoom) {
  Login();
  auto recruit = [](const char* unit) {
    ModifyNameRequest request;
    request.set_playername(unit);
    RecruitCommand.Send(request);
  };
  auto formation = PlayerData::Get().Formation().At(1);
  EXPECT_EQ(formation->Soldiers().size(), 2);
  recruit("mudrunner_01");
  recruit("mudrunner_01");
  recruit("quill_01");
  recruit("lamplighter_01");
  recruit("drumbreaker_01");
  ASSERT_TRUE(PlayUntil([] { return PlayerData::Get().HeroDic().Size() == 9; }));
  // The soldiers grow from 2 to 4, so not all five recruits find a place among them.
  EXPECT_EQ(formation->Soldiers().size(), 4);
  EXPECT_EQ(formation->Hero()->HeroId, "oda_01");
  EXPECT_EQ(formation->AllMembers().back()->HeroId, "lamplighter_01");
  EXPECT_EQ(formation->AllMembers().back()->GetHeroOccupyType(), HeroOccupyType::Formation_Mian);
  EXPECT_TRUE(PlayUntil([&] {
    const auto& known = PlayerOnServer->Kept<Init>().formation(0).herouuid();
    // With both ends given, a different length counts as a difference too.
    return std::equal(known.begin(), known.end(), formation->HeroIDS.begin(), formation->HeroIDS.end());
  }));
}

TEST_F(ServerHeroesTest, TheLastOfTwoChoicesStaysWhenTheLineBreaksAfterTheFirst) {
  Login();
  auto& squad = PlayerData::Get().Formation().At(1)->HeroIDS;
  // This is a copy, while squad is a reference, so pop_back() below leaves it whole.
  const auto choice = squad;
  auto tell = [] {
    SetAllFormationRequest request;
    PlayerData::Get().Formation().At(1)->Write(*request.add_formation());
    SetAllFormationCommand.Fetch(request);
  };
  auto known = [this] { return PlayerOnServer->Kept<Init>().formation(0).herouuid_size(); };
  Server.Misbehave.Drop = 1;
  squad.pop_back();
  tell();
  // From here on the server has the shorter squad, but the client has not heard its answer.
  ASSERT_TRUE(PlayUntil([&] { return known() == std::ssize(choice) - 1; }));
  Server.Misbehave.Drop = 0;
  Server.Disconnect();
  squad = choice;
  tell();
  // If the first choice were sent again and arrived after the second, the server would end up one
  // card short.
  Play(10);
  EXPECT_EQ(known(), std::ssize(choice));
  EXPECT_EQ(squad, choice);
}

TEST_F(ServerHeroesTest, WhoWasWonRightBeforeTheLineBrokeJoinsAtTheNextLogin) {
  MayDiffer.insert({"card 9", "squad 1"});
  Login();
  auto comeBack = [this] {
    Server.Disconnect();
    Play(10);
  };
  ::Hero& mudrunner = *PlayerOnServer->Kept<Init>().add_hero();
  // The card goes straight into the server's state, so the client learns of it only at the next
  // login.
  mudrunner.set_uuid(9);
  mudrunner.set_configid("mudrunner_01");
  mudrunner.set_herolevel(1);
  mudrunner.set_star(1);
  comeBack();
  EXPECT_EQ(PlayerData::Get().GetSquadIndex(9), 1);
  PlayerData::Get().Formation().At(1)->RemoveUnitFromArmy(9);
  // This time the card is no longer new to the client, so the login must not put it back into the
  // squad.
  comeBack();
  EXPECT_EQ(PlayerData::Get().GetSquadIndex(9), -1) << "he was sent home";
}

}  // namespace

}  // namespace game
