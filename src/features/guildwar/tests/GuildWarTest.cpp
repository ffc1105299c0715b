#include "battle/screen/BattleReadyDialog.h"
#include "chat.pb.h"
#include "data/ResourcePrototype.h"
#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/core/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "features/chat/ChatManager.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildManager.h"
#include "features/guildwar/GuildBattleSeleteFormationDialog.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "features/guildwar/GvGCityDialog.h"
#include "features/guildwar/GvGGuessDialog.h"
#include "features/guildwar/GvGMainDialog.h"
#include "features/guildwar/GvGScheduleDialog.h"
#include "features/guildwar/GvGSystemPrototype.h"
#include "features/guildwar/WarReports.h"
#include "foundation/TimeUtils.h"
#include "guild.pb.h"
#include "guild_pvp.pb.h"
#include "guild_pvp_push.pb.h"
#include "init.pb.h"
#include "mail.pb.h"
#include "model/PlayerData.h"
#include "server/War.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {
namespace {

constexpr int64_t Bucket = 5001;
constexpr int Home = 1, Mill = 2;
constexpr int RoundIsOver = 6, SeasonIsOver = 7, GuessedRight = 8;  // letters

// An hour after the beginning of a season, in The Leaky Bucket.
class GuildWarTest : public MainScreenTest {
 protected:
  GuildWarTest() {
    SetTime(engine::DateTime(2026, 12, 21, 13, 0, 0, engine::DateKind::Utc).UnixMilliseconds());
    PlayerOnServer->Kept<Init>().set_playerlevel(12);
    GuildApplyJoinRequest request;
    request.set_guilduuid(Bucket);
    ApplytoJoinGuildCommand.Send(request);
    EXPECT_TRUE(PlayUntil([] { return GuildManager::Get().IsJoinGuild(); }));
  }

  static void SetTime(int64_t milliseconds) {
    engine::Clock::SetWallTimeForTest(milliseconds * 1'000'000);
    TimeUtils::SetServerTimeMS(milliseconds);
  }
  static void PassHours(int hours) { SetTime(TimeUtils::GetTimeMS() + hours * int64_t{3'600'000}); }

  static GuildPvPManager& War() { return GuildPvPManager::Get(); }
  void EnterMap() {
    GvGMainDialog::Enter();
    ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<GvGMainDialog>(); }));
    Play(0.5);
  }
  // Opens a city, and presses the button below its squads.
  void GoTo(int city) {
    DialogManager::PopDialog<GvGCityDialog>()->SetData(city);
    ASSERT_TRUE(PlayUntil([&] { return War().CacheGuildCityInfo().id() == city; }));
    Play(0.5);
    DialogManager::FindDialog<GvGCityDialog>()->OnDefenceButton();
    Play(0.5);
  }
  // Whether the first squad is marked so, when it's to attack this city.
  bool IsInTheSwing(int city) {
    auto* squads = DialogManager::PopDialog<GuildBattleSeleteFormationDialog>().Get();
    squads->ShowForBattle(city, 1);
    Play(0.5);
    const bool isMarked = squads->Squads->Host()->Child(0)->Find("InTheSwing")->IsActiveSelf();
    squads->CloseDialog();
    Play(0.5);
    return isMarked;
  }
  int CountLetters(int kind) const {
    return static_cast<int>(
        std::ranges::count(PlayerOnServer->Kept<GetAllMailResponse>().mail(), kind, &::PlayerMail::mailid));
  }
  static int64_t Biscuits() { return PlayerData::Get().GetAmount(PlayerDataKey::GuildPvpBadgeGold); }
};

TEST_F(GuildWarTest, ASquadDefendsAndAttacksUntilTheRoundIsPaid) {
  EnterMap();
  ASSERT_TRUE(War().IsPrepareStage());
  GoTo(Home);
  auto* squads = DialogManager::FindDialog<GuildBattleSeleteFormationDialog>();
  ASSERT_TRUE(squads);
  squads->OnSquad(1);
  ASSERT_TRUE(PlayUntil([] { return War().FindTeam(1)->cityid() == Home; }));
  const ::GuildBattleFormation team = *War().FindTeam(1);
  EXPECT_EQ(War().FindDefender(Home, team.cityteamid())->uid(), PlayerData::Get().Uuid);
  ::DeleteGuildPvpCityTeamRequest back;
  back.set_cityid(Home);
  back.set_cityteamid(team.cityteamid());
  DeleteGuildPvpCityTeamCommand.Send(back);
  ASSERT_TRUE(PlayUntil([] { return War().FindTeam(1)->cityid() == 0; }));

  PassHours(24);
  EnterMap();
  ASSERT_FALSE(War().IsPrepareStage());
  const int guards = War().GetGuildCityData(Mill).Info->teamcount();
  const int64_t biscuits = Biscuits();
  GoTo(Mill);
  ASSERT_TRUE(DialogManager::FindDialog<GuildBattleSeleteFormationDialog>());
  DialogManager::FindDialog<GuildBattleSeleteFormationDialog>()->OnSquad(1);
  Play(0.5);
  DialogManager::FindDialog<BattleReadyDialog>()->OnPlayBtnClick();
  WinBattle();
  // He comes back to the city.
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<GvGCityDialog>(); }));
  EXPECT_EQ(War().GetGuildCityData(Mill).Info->teamcount(), guards - 1);
  EXPECT_EQ(War().FindTeam(1)->wincount(), 1);
  EXPECT_EQ(War().FindTeam(1)->point(), 40);
  EXPECT_TRUE(IsInTheSwing(Mill));
  EXPECT_FALSE(IsInTheSwing(Home)) << "it helps only where the squad has won";
  EXPECT_GT(Biscuits(), biscuits);
  EXPECT_EQ(DescribeReport(*War().Round().record().rbegin()), "Smoke over Mill Bridge. Somebody has cooked.");

  PassHours(48);
  server::War after(Server.AllPlayers());
  EXPECT_EQ(after.Kept.phase(), 2);
  EXPECT_EQ(CountLetters(RoundIsOver), 1);
  GvGMainDialog::Enter();
  EXPECT_TRUE(PlayUntil([] { return DialogManager::FindDialog<GvGScheduleDialog>(); })) << "on a day of rest";
  GvGMainDialog::Enter();
  EXPECT_TRUE(PlayUntil([] { return engine::World::Find<TipDialog>(); })) << "says why there is no map";
  EXPECT_GT(War().Season().seasoninfo().info(0).score(), 0);
}

TEST_F(GuildWarTest, AReportThatComesBeforeTheRoundIsKnownNamesItsGuild) {
  ASSERT_EQ(War().Round().red().guildid(), 0);
  ::GuildPvpAddRecordPush news;
  ::GuildPvpRecord& movedIn = *news.add_record();
  movedIn.set_typeid_(1);
  movedIn.add_param(engine::ToText(Bucket));
  movedIn.add_param(engine::ToText(Mill));
  PlayerOnServer->Push("guildPush.addRecord", news);
  Server.SendPushes();
  const auto& lines = PlayerData::Get().Record<ChatManager>().AllChatData(GUILD_CHAT);
  EXPECT_TRUE(PlayUntil([&] {
    return std::ranges::any_of(lines, [](const auto& line) {
      return line->Message->content() ==
             "The Leaky Bucket has moved into Mill Bridge and is looking for the matches.";
    });
  }));
}

TEST_F(GuildWarTest, ACityThatHasJustBeenWonIsForWhoeverMovesInFirst) {
  EnterMap();
  GuildCity mill = *War().GetGuildCityData(Mill).Info;
  mill.set_teamcount(0);
  mill.mutable_state()->set_type(GuildCityData::JustTaken);
  mill.mutable_state()->set_guildid(War().Round().red().guildid() + War().Round().blue().guildid() - Bucket);
  mill.mutable_state()->set_endtime(TimeUtils::GetTimeMS() + 600'000);
  Messages<GuildCity> cities;
  *cities.Add() = mill;
  War().UpdateCities(cities);
  auto* dialog = DialogManager::PopDialog<GvGCityDialog>().Get();
  dialog->SetData(Mill);
  ASSERT_TRUE(PlayUntil([] { return War().CacheGuildCityInfo().id() == Mill; }));
  Messages<DefenseFormation> places;
  places.Add()->set_teamid(1);
  War().UpdateDefenders(Mill, places);
  Play(1.5);
  dialog->OnDefenceButton();
  auto* squads = DialogManager::FindDialog<GuildBattleSeleteFormationDialog>();
  ASSERT_TRUE(squads);
  EXPECT_EQ(squads->Type(), GuildBattleFormationType::DefFormation);
}

TEST_F(GuildWarTest, ASeasonGoesOnToItsEndAndPaysWhoGuessesRight) {
  EnterMap();
  PassHours(14 * 24);
  DialogManager::FindDialog<GvGMainDialog>()->OnRanks();
  ASSERT_TRUE(PlayUntil([] { return War().GetRankInfosByCount(16)->size() == 16; }));
  // On one guild of each pair.
  for (int index = 1; index <= 16; index += 2) {
    ::GuildPvpGuessRequest request;
    request.set_index(index);
    request.set_progress(War().Progress());
    GvGGuildGuessCommand.Send(request);
    ASSERT_TRUE(PlayUntil([&] { return War().IsPlayerBuyOneGuild(16, index); }));
  }
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 5000 - 8 * 200);

  PassHours(3 * 24);
  server::War quarterFinals(Server.AllPlayers());
  const auto& guilds = quarterFinals.Kept.bracket().at(16).guild();
  int right = 0;
  for (int i = 0; i < 16; i += 2) right += guilds[i].state() == 1 ? 1 : 0;
  EXPECT_EQ(CountLetters(GuessedRight), right);
  EXPECT_EQ(quarterFinals.Kept.bracket().at(8).guild_size(), 8);

  PassHours(11 * 24);
  server::War next(Server.AllPlayers());
  EXPECT_EQ(next.Kept.season(), 4);
  EXPECT_EQ(next.Kept.glory_size(), 3);
  EXPECT_EQ(CountLetters(SeasonIsOver), 1);
}

TEST_F(ContentTest, WarPointsLookLikeNothingThatAPlayerOwns) {
  constexpr int points = 4;
  const int resource = GvGSystemDatas[points].Para.at(1);
  EXPECT_TRUE(ResourceDatas.Contains(resource));
  EXPECT_FALSE(IsCurrency(static_cast<PlayerDataKey>(resource)));
}

}  // namespace
}  // namespace game
