#include "advert.pb.h"
#include "battle.pb.h"
#include "battle/modes/AcceptRewardCommand.h"
#include "battle/modes/BattleCommands.h"
#include "dailyStory.pb.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "features/houserules/PlayerFunny.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "funny.pb.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "platform/AdvertRewards.h"
#include "platform/ThreeTimes.h"
#include "player.pb.h"
#include "server/Inhabitant.h"
#include "testing/ServerTest.h"

namespace game {
namespace {

// What the server hears of battles, from a game that need not be honest. None is fought.
class BattleCommandsTest : public ServerTest {
 protected:
  BattleCommandsTest() { Login(); }

  // False when the server refuses it.
  bool Begin(const BattleStartRequest& battle) {
    const int64_t last = PlayerOnServer->Kept<BattleStartResponse>().instanceid();
    StartBattleCommand.Send(battle);
    Play(1);
    return PlayerOnServer->Kept<BattleStartResponse>().instanceid() > last;
  }
  void ReportVictory(const BattleStartRequest& battle) {
    BattleEndRequest report;
    report.set_battletype(battle.battletype());
    report.set_chapterid(battle.chapterid());
    report.set_areaindex(battle.areaindex());
    report.set_stageindex(battle.stageindex());
    report.set_instanceid(PlayerOnServer->Kept<BattleStartResponse>().instanceid());
    report.set_iswin(true);
    report.mutable_battleupdate();
    EndBattleCommand.Send(report);
    Play(1);
  }
  static BattleStartRequest Battle(::BattleType type, int chapter = 0, int area = 0, int stage = 0) {
    BattleStartRequest battle;
    battle.set_battletype(type);
    battle.set_chapterid(chapter);
    battle.set_areaindex(area);
    battle.set_stageindex(stage);
    return battle;
  }
  int64_t Gold() const { return PlayerOnServer->Kept<Init>().resource(0).count(); }
  // All that he owns but stamina, which comes and goes by itself.
  std::string Goods() const {
    constexpr int stamina = 4;
    const Init& state = PlayerOnServer->Kept<Init>();
    std::string goods = engine::Format("{0} cards", state.hero_size());
    for (const Resource& resource : state.resource())
      if (resource.configid() != stamina) goods += ", " + resource.ShortDebugString();
    for (const Item& item : state.item()) goods += ", " + item.ShortDebugString();
    return goods;
  }
};

TEST_F(BattleCommandsTest, AVictoryThatNobodyCouldHaveWonBringsNothing) {
  MayDiffer.insert({"task", "promotion task"});
  GetFunnyInfoCommand.Fetch();
  Play(1);
  const int rule = PlayerOnServer->Kept<FunnyInfoResponse>().funnyid();
  const std::string before = Goods();
  for (const BattleStartRequest& battle :
       {Battle(::STORY, 2, 1, 1), Battle(::STORY, 1, 1, 2), Battle(::SIDE_STORY, 1), Battle(::TOWER, 2),
        Battle(::CAMP_CHALLENGE, 1, 2), Battle(::FUNNY, 2, rule), Battle(::FUNNY, 1, 99), Battle(::BOSS, 2),
        Battle(::ROUGE_LIKE, 1, 101, 10106)}) {
    Begin(battle);
    for (int time = 0; time < 2; ++time) {
      ReportVictory(battle);
      AcceptRewardCommand.Fetch();
      Play(1);
      EXPECT_EQ(Goods(), before) << battle.ShortDebugString();
    }
  }
}

TEST_F(BattleCommandsTest, AnAdvertBringsThreeTimesTheGoldOfOneBattle) {
  MayDiffer.insert({"task", "promotion task"});
  constexpr int firstVictory = 150, again = 70;
  const int64_t before = Gold();
  for (int time = 0; time < 3; ++time) {
    ASSERT_TRUE(Begin(Battle(::STORY, 1, 1, 1)));
    ReportVictory(Battle(::STORY, 1, 1, 1));
  }
  EXPECT_EQ(Gold(), before + firstVictory + again);
  SkipAdvertRequest advert;
  advert.set_advertid(ThreeTimesAd);
  SkipAdCommand.Send(advert);
  Play(1);
  EXPECT_EQ(Gold(), before + firstVictory + 4 * again);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), Gold());
}

// The game has ended in it, and tells nothing.
TEST_F(BattleCommandsTest, ABattleThatWasLeftCountsOnItsOwnDay) {
  MayDiffer.insert({"task"});
  const BattleStartRequest trouble = Battle(::DAILY_STORY, 1);
  auto fought = [this] {
    GetDailyStoryInfoCommand.Fetch();
    Play(1);
    return PlayerData::Get().Record<PlayerDailyStories>().FindDailyStory(1)->battlecount();
  };
  ASSERT_TRUE(Begin(trouble));
  EXPECT_EQ(fought(), 1) << "the player sees how many are left";

  constexpr double day = 24 * 3600;
  engine::Clock::AdvanceForTest(day);
  Play(5);
  ASSERT_TRUE(PlayUntil([] { return IsConnected() && HasSettled(); }));
  ASSERT_TRUE(Begin(trouble));
  EXPECT_EQ(fought(), 1);
  BattleEndRequest neverBegun;
  EndBattleCommand.Send(neverBegun);
  EXPECT_EQ(fought(), 0);
}

TEST_F(BattleCommandsTest, NobodyRemembersADuel) {
  auto victories = [this] { return PlayerOnServer->Kept<MyInfoResponse>().wincount(); };
  BattleStartRequest duel = Battle(::TEST_FRIEND_BATTLE);
  duel.set_targetuid(server::Inhabitant::All().begin()->second.Row.Long("uid"));
  ASSERT_TRUE(Begin(duel));
  ReportVictory(duel);
  EXPECT_EQ(victories(), 0);
  ASSERT_TRUE(Begin(Battle(::STORY, 1, 1, 1)));
  ReportVictory(Battle(::STORY, 1, 1, 1));
  EXPECT_EQ(victories(), 1);
}

TEST_F(BattleCommandsTest, HelpIsForTheNextBattleNotForOneThatWasLeft) {
  constexpr int morePay = 3;
  auto isHelped = [&] {
    return std::ranges::count(PlayerOnServer->Kept<Init>().buffinfo(), morePay, &BuffInfo::buffid) > 0;
  };
  const BattleStartRequest stage = Battle(::STORY, 1, 1, 1);
  ASSERT_TRUE(Begin(stage));
  PlayerOnServer->Kept<Init>().add_buffinfo()->set_buffid(morePay);
  ASSERT_TRUE(Begin(stage));
  EXPECT_TRUE(isHelped());
  ReportVictory(stage);
  EXPECT_FALSE(isHelped());
}

}  // namespace
}  // namespace game
