#include "battle.pb.h"
#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/report/RecordedArmy.h"
#include "battle/screen/HudObjectives.h"
#include "battle/sim/RougeBuffPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Format.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildManager.h"
#include "features/waysdown/RougeLikeBuyLifeDialog.h"
#include "features/waysdown/RougeLikeCommands.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeMainDialog.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "foundation/TimeUtils.h"
#include "guild.pb.h"
#include "init.pb.h"
#include "mail.pb.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "rouge.pb.h"
#include "server/Guilds.h"
#include "server/Weekends.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "weekends.pb.h"

namespace game {
namespace {

// The player and Anna are in the Leaky Bucket, and it is Friday afternoon.
class GuildMapsTest : public MainScreenTest {
 protected:
  GuildMapsTest() : Anna(Server.AllPlayers().Add("her phone")) {
    MayDiffer.insert({"level"});
    GuildApplyJoinRequest bucket;
    bucket.set_guilduuid(5001);
    PlayerOnServer->Kept<Init>().set_playerlevel(12);
    ApplytoJoinGuildCommand.Send(bucket);
    PlayUntil([] { return GuildManager::Get().IsJoinGuild(); });
    server::GuildOf(*PlayerOnServer).mutable_hall()->add_members()->set_uid(Anna.Uid());
    WaitForFriday();
  }

  void WaitForFriday() {
    const server::Weekend weekend = server::Weekend::Next();
    const server::Weekend next(weekend.Week + (weekend.IsOn() ? 1 : 0));
    constexpr double hour = 3600;
    engine::Clock::AdvanceForTest(static_cast<double>(next.Start() - TimeUtils::GetTimeMS()) / 1000 + hour);
    Play(1);
    GuildInfoCommand.Fetch();
    ASSERT_TRUE(PlayUntil([] { return FeatureDoor::IsOpen(DoorNow()); }));
  }
  static int MapNow() { return server::Weekend::Next().Map(); }
  static std::string DoorNow() { return RougeLikeDataManager::DoorOf(MapNow()); }
  static RougeLikeDataManager& Ways() { return RougeLikeDataManager::Of(MapNow()); }

  void Enter() {
    FeatureDoor::Enter(DoorNow());
    ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RougeLikeMainDialog>(); }));
    Play(1);
  }
  void EnterManyFeet() {
    if (MapNow() != RougeLikeDataManager::ManyFeet) WaitForFriday();
    Enter();
  }
  static const MapPiece* Chief() {
    for (const MapPiece& piece : Ways().Map().GetAllPieces())
      if (piece.Npc && piece.Npc->NpcType == RougeNpcType::GuildBoss) return &piece;
    return nullptr;
  }
  static int Lives() { return FindRougeEvent(*Ways().Info(), *Chief()->Npc)->guildbosshp(); }

  // Against the chief, whom the player knocks down so often before the time is up.
  void Fight(int falls, const std::function<void()>& meanwhile = nullptr) {
    Coordinates& place = *PlayerOnServer->Kept<GuildWays>().mutable_ways()->mutable_coordinates();
    place.set_x(Chief()->MapPos.X);
    place.set_y(Chief()->MapPos.Y - 1);
    BattleStartRequest begin;
    begin.set_battletype(ROUGE_LIKE);
    begin.set_chapterid(MapNow());
    begin.set_areaindex(Ways().Map().MapId);
    begin.set_stageindex(Chief()->PieceId);
    BattleEndRequest end;
    StartBattleCommand.Send(begin,
                            {Nobody, [&end](const auto& reply) { end.set_instanceid(reply.instanceid()); }});
    ASSERT_TRUE(PlayUntil([&end] { return end.instanceid() != 0; }));
    if (meanwhile) meanwhile();
    end.set_battletype(ROUGE_LIKE);
    end.set_iswin(true);  // which isn't for the game to say: the chief gets up again
    end.mutable_battleupdate()->set_guildbosslevel(falls);
    bool isOver = false;
    EndBattleCommand.Send(end, {Nobody, [&isOver](const auto&) { isOver = true; }});
    ASSERT_TRUE(PlayUntil([&isOver] { return isOver; }));
  }

  server::Player& Anna;
};

TEST_F(GuildMapsTest, AllMembersWearTheChiefDown) {
  std::set<int> maps;
  for (int weekend = 0; weekend < 2; ++weekend) {
    maps.insert(MapNow());
    for (int map : {RougeLikeDataManager::ManyFeet, RougeLikeDataManager::BigHats})
      EXPECT_EQ(FeatureDoor::IsOpen(RougeLikeDataManager::DoorOf(map)), map == MapNow());
    Enter();
    ASSERT_TRUE(Chief());
    const int lives = Lives();
    EXPECT_GE(lives, 100);

    server::StrikeChief(Anna, 7);
    GuildInfoCommand.Fetch();  // any answer brings the push along
    EXPECT_TRUE(PlayUntil([lives] { return Lives() == lives - 7; }));
    const int64_t beans = PlayerData::Get().GetAmount(PlayerDataKey::GuildBadge);
    Fight(5);
    EXPECT_EQ(Lives(), lives - 12);
    EXPECT_EQ(Ways().Info()->hp(), 2);
    EXPECT_GT(PlayerData::Get().GetAmount(PlayerDataKey::GuildBadge), beans);

    const int letters = Anna.Kept<GetAllMailResponse>().mail_size();
    Fight(5, [this] {
      server::StrikeChief(Anna, 1000);
      GuildInfoCommand.Fetch();
      EXPECT_TRUE(PlayUntil([] { return !Chief(); })) << "he has had enough";
    });
    EXPECT_EQ(Ways().Info()->hp(), 2) << "a fight that others end costs no candle";
    EXPECT_EQ(Anna.Kept<GetAllMailResponse>().mail_size(), letters + 1);
    DialogManager::CloseAll();
    WaitForFriday();
  }
  EXPECT_EQ(maps.size(), 2);
}

TEST_F(GuildMapsTest, OnlyTheRightSquadGoesIntoBattle) {
  EnterManyFeet();
  // One card of each kind, as the server's own people have them.
  Init& everybody = PlayerOnServer->Kept<Init>();
  everybody.clear_hero();
  int64_t uuid = 1000;
  for (const UnitPrototype& unit : Units)
    if (unit.Id.ends_with("_01")) {
      ::Hero& card = *everybody.add_hero();
      card.set_uuid(++uuid);
      card.set_configid(unit.Id);
      card.set_herolevel(1);
      card.set_star(1);
    }
  PlayerData::Get().LoadPlayerHeroList(everybody);
  const BattleId battle{BattleType::RougeLike, MapNow(), Ways().Map().MapId, Chief()->PieceId};
  const auto squad = PlayerData::Get().ModeFormation(battle);
  auto refusal = [&battle] { return WhyNotFight(battle).Term(); };
  for (const auto& [id, card] : PlayerData::Get().HeroDic()) {
    const bool isEnough = squad->Soldiers().size() >= 8;
    EXPECT_EQ(refusal(), !squad->Tower() ? "UI/Formation/Error2"
                         : isEnough      ? ""
                                         : "RougeLike/FormationTips1");
    squad->AddUnitFromArmy(id);
  }
  EXPECT_EQ(refusal(), "");
}

TEST_F(GuildMapsTest, NoCandleIsPromisedForTheMorningAfterTheWeekend) {
  for (bool isSunday : {false, true}) {
    constexpr double day = 24 * 3600;
    if (isSunday) engine::Clock::AdvanceForTest(2 * day);
    Enter();
    auto candles = DialogManager::PopDialog<RougeLikeBuyLifeDialog>();
    candles->OnInit(MapNow());
    Play(0.1);
    EXPECT_EQ(candles->BackTomorrow->IsActive(), !isSunday);
    DialogManager::CloseAll();
  }
}

TEST_F(GuildMapsTest, NoBlessingIsForWhoStaysAtHome) {
  constexpr int heroes = 1, soldiers = 3, anyBlessing = 3, blanketForSoldiers = 28;
  for (int weekend = 0; weekend < 2; ++weekend) {
    Enter();
    const int atHome = MapNow() == RougeLikeDataManager::ManyFeet ? heroes : soldiers;
    RougeInfoResponse& ways = *PlayerOnServer->Kept<GuildWays>().mutable_ways();
    ways.set_failbuff(true);
    std::set<int> offered;
    RougeGetBuffRequest request;
    request.set_id(MapNow());
    request.set_failbuff(true);
    for (int held = 1; held <= 20; ++held) {  // each time there are others
      ways.clear_buff();
      ways.add_buff()->set_buffid(anyBlessing);
      ways.mutable_buff(0)->set_buffcount(held);
      RougeGetBuffCommand.Send(request, {Nobody, [&offered](const auto& reply) {
                                           offered.insert(reply.buffid().begin(), reply.buffid().end());
                                         }});
      PlayUntil(&HasSettled);
    }
    EXPECT_GT(offered.size(), 5);
    for (int blessing : offered)
      EXPECT_EQ(std::ranges::count(RougeBuffPrototypeDatas[blessing].EffectUnitType, atHome), 0) << blessing;
    if (atHome == soldiers) {
      EXPECT_FALSE(offered.contains(blanketForSoldiers));
    }
    DialogManager::CloseAll();
    WaitForFriday();
  }
}

TEST_F(GuildMapsTest, AStrangerIsAsStrongAsOthersOnHisMap) {
  RougeLikeDataManager::Of(RougeLikeDataManager::WaysDown).OnGetRougeInfo();
  Enter();
  PlayerOnServer->Kept<RougeInfoResponse>().set_level(1);
  RougeInfoResponse& ways = *PlayerOnServer->Kept<GuildWays>().mutable_ways();
  ways.set_level(40);
  int strangers = 0;
  for (const EventInfo& event : ways.rougemap(0).event()) {
    if (event.uid() == 0) continue;
    ++strangers;
    RougeLookPlayerRequest look;
    look.set_uid(event.uid());
    int level = 0;
    RougeLikeLookPlayerCommand.Send(look,
                                    {Nobody, [&level](const auto& reply) { level = reply.hero(0).level(); }});
    EXPECT_TRUE(PlayUntil([&level] { return level > 20; })) << event.playername();
  }
  EXPECT_GT(strangers, 0);
}

void AddCards(std::initializer_list<const char*> units, int level, Messages<::BattleHero>& cards) {
  for (const char* unit : units) {
    ::BattleHero& card = *cards.Add();
    card.set_herouuid(cards.size());
    card.set_configid(unit);
    card.set_level(level);
    card.set_star(1);
  }
}

TEST_F(GuildMapsTest, TheChiefGetsUpAgainAsOftenAsTheGuildHasLeftHim) {
  EnterManyFeet();
  BattleStartResponse reply;
  AddCards({"lanternkeep_01", "slinger_01", "mudrunner_01", "pepperer_01", "cinderimp_01"}, 30,
           *reply.mutable_hero());
  AddCards({"mossjaw_01", "gorrum_01"}, 1, *reply.mutable_monster());
  const BattleId battle{BattleType::RougeLike, MapNow(), Ways().Map().MapId, Chief()->PieceId};
  OpenBattle(battle, reply);
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle()->IsRunning; }));
  const BattleInstance& fight = *StageManager::FindBattle();
  EXPECT_EQ(fight.GuildRogueLikeBossReaminHp, Lives());
  auto army = StageManager::Instance()->PlayerArmy;
  for (int second = 0; second < 290 && fight.GuildRogueLikeBossSoul < 3; ++second) {
    army->CurrentResources = 1000;
    army->SpawnUnit(second % 4);
    Play(1);
  }
  EXPECT_GE(fight.GuildRogueLikeBossSoul, 3);
  EXPECT_TRUE(fight.IsRunning);
  const auto& level = engine::World::FindAll<HudObjectives>().at(0)->Progress;
  EXPECT_TRUE(level->Host()->IsActive());
  EXPECT_THAT(level->Text(), testing::EndsWith(engine::Format(" {0}", fight.GuildRogueLikeBossLv)));
}

TEST_F(GuildMapsTest, AChiefWithoutATowerComesOnce) {
  BattleStartResponse reply;
  AddCards({"lanternkeep_01", "slinger_01"}, 30, *reply.mutable_hero());
  AddCards({"ingra_01", "snowporter_01", "drumbreaker_01", "slinger_01"}, 1, *reply.mutable_monster());
  OpenBattle({BattleType::RougeLike, RougeLikeDataManager::BigHats, 301, 30111}, reply);
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle()->IsRunning; }));
  EXPECT_GT(StageManager::FindBattle()->GuildRogueLikeBossReaminHp, 100) << "nobody has met him yet";
  auto army = StageManager::Instance()->EnemyArmy;
  auto chiefs = [&army] { return army->CalcUnitCount(army->HeroPrototype()->Id); };
  for (int second = 0; second < 60; ++second) {
    army->CurrentResources = 1000;
    Play(1);
    ASSERT_EQ(chiefs(), 1);
  }
  EXPECT_GT(army->Units().size(), 1) << "his soldiers go on coming";
}

TEST_F(GuildMapsTest, LargeSquadsFight) {
  constexpr int places = 4;
  auto begin = [](int map, std::initializer_list<const char*> cards) {
    BattleStartResponse reply;
    AddCards(cards, 7, *reply.mutable_hero());
    constexpr int friends = 26;  // a soldier may bring another one of his kind
    reply.add_battlebuff()->set_buffid(friends);
    OpenBattle({BattleType::RougeLike, map, 201, 20104}, reply);
    auto army = StageManager::Instance()->PlayerArmy;
    EXPECT_EQ(ReadArmy(WriteArmy(*army), true)->SoldiersDatas().size(), army->SoldiersDatas().size())
        << "recorded";
    return army;
  };
  auto heroes = begin(RougeLikeDataManager::BigHats,
                      {"lanternkeep_01", "oda_01", "quill_01", "gorrum_01", "yssa_01", "ingra_01"});
  for (int place = 0; place <= places; ++place) {
    ASSERT_TRUE(heroes->UnitPrototype(place)) << place;
    EXPECT_EQ(heroes->UnitPrototype(place)->UnitType, UnitType::Hero);
    EXPECT_EQ(heroes->UnitLevel(place), 7);
  }

  // Whoever has been called makes room for somebody else.
  auto army =
      begin(RougeLikeDataManager::ManyFeet, {"lanternkeep_01", "slinger_01", "mudrunner_01", "pepperer_01",
                                             "cinderimp_01", "gatewarden_01", "drumbreaker_01"});
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle()->IsRunning; }));
  std::set<const UnitPrototype*> seen;
  constexpr size_t calls = 30;
  const size_t before = army->Units().size();
  for (size_t call = 0; call < calls; ++call) {
    const int place = static_cast<int>(call) % places;
    const UnitPrototype* called = army->UnitPrototype(place);
    seen.insert(called);
    army->CurrentResources = 1000;
    auto others = [&] {
      return army->FindUnits([called](const UnitInstance& unit) { return unit.Prototype != called; }).size();
    };
    const size_t othersBefore = others();
    ASSERT_TRUE(army->SpawnUnit(place));
    EXPECT_EQ(others(), othersBefore);
    EXPECT_NE(army->UnitPrototype(place), called);
  }
  EXPECT_EQ(seen.size(), 6);
  EXPECT_GT(army->Units().size(), before + calls) << "some have brought a friend";
}

}  // namespace
}  // namespace game
