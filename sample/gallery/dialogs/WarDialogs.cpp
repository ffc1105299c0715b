#include "chat.pb.h"
#include "features/chat/ChatManager.h"
#include "features/guild/GuildManager.h"
#include "features/guildwar/GuildBattleBuyFormationPointDialog.h"
#include "features/guildwar/GuildBattleBuyItemDialog.h"
#include "features/guildwar/GuildBattleExplainDialog.h"
#include "features/guildwar/GuildBattleKnapsackDialog.h"
#include "features/guildwar/GuildBattlePvPFormationPrototype.h"
#include "features/guildwar/GuildBattlePvPItemPrototype.h"
#include "features/guildwar/GuildBattleSeleteFormationDialog.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "features/guildwar/GvGCityDialog.h"
#include "features/guildwar/GvGGuessDialog.h"
#include "features/guildwar/GvGMainDialog.h"
#include "features/guildwar/GvGScheduleDialog.h"
#include "foundation/TimeUtils.h"
#include "gallery/DialogSample.h"
#include "guild_pvp.pb.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/PlayerNews.h"

namespace gallery {

using namespace game;

namespace {

constexpr int64_t Hour = 3'600'000, Day = 24 * Hour;
constexpr int64_t Bucket = 5001, Feet = 5003;

struct {
  int64_t Id;
  const char* Name;
  int Icon, Ground;
} constexpr Guilds[] = {
    {Bucket, "The Leaky Bucket", 1, 1},
    {5016, "Jam Jar Club", 15, 6},
    {5007, "The Frog Court", 6, 3},
    {5013, "Poppy Side", 9, 3},
    {5002, "Nine Drums", 2, 2},
    {5009, "Old Cheese Society", 4, 5},
    {5010, "Stormy Teacup", 8, 6},
    {5008, "Three Left Boots", 12, 4},
    {Feet, "Wet Feet", 3, 3},
    {5004, "Underhill", 16, 4},
    {5005, "Ferry Folk", 5, 1},
    {5006, "Soft Landing", 13, 2},
    {5011, "Snow Choir", 10, 1},
    {5012, "Grandmother's Teeth", 14, 2},
    {5014, "The Second Umbrella", 7, 4},
    {5015, "Weathercocks", 11, 5},
};

template <class Info>
void Describe(int guild, Info& info) {
  info.set_guildid(Guilds[guild].Id);
  info.set_name(Guilds[guild].Name);
  info.set_icon(Guilds[guild].Icon);
  info.set_iconbg(Guilds[guild].Ground);
}

void Join() {
  ::GuildHallInfo guild;
  guild.set_uuid(Bucket);
  guild.set_name("The Leaky Bucket");
  guild.set_icon(1);
  guild.set_iconbg(1);
  guild.set_level(5);
  ::GuildMemberInfo& me = *guild.add_members();
  me.set_uid(PlayerData::Get().Uuid);
  me.set_name("Mara Quickwater");
  me.set_permissions(1);
  GuildManager::Get().UpdateGuildInfo(guild);
}

// The quarter-finals are over in half A.
void FillSeason(::GuildPvpRankResponse& season, int64_t now) {
  season.mutable_seasoninfo()->set_starttime(now - 17 * Day - 12 * Hour);
  season.mutable_seasoninfo()->set_progress(6);
  season.mutable_seasoninfo()->set_guildcount(16);
  season.mutable_seasoninfo()->set_myguildrank(3);
  constexpr int rivals[] = {9, 8, 4, 2}, scores[] = {480, 640, 350, 590};
  for (int i = 0; i < 4; ++i) {
    ::SeasonBattleInfo& battle = *season.mutable_seasoninfo()->add_info();
    battle.set_id(i + 1);
    battle.set_score(scores[i]);
    battle.set_state(i == 2 ? 2 : 1);
    Describe(rivals[i], *battle.mutable_rivalinfo());
    battle.mutable_rivalinfo()->set_membercount(7 + i);
  }
  for (int i = 0; i < 16; ++i) {
    ::GuildPvpRank& rank = *season.add_scorerank();
    Describe(i, rank);
    rank.set_rank(i + 1);
    rank.set_level(6 - i / 4);
    rank.set_score(2200 - 70 * i);
    ::GuildPvpGuildRankInfo& first = *season.add_rank16();
    Describe(i, first);
    first.set_index(i + 1);
    first.set_state(1 + i % 2);
    first.set_guess(9 - i / 2);
    if (i % 2 == 1) continue;
    ::GuildPvpGuildRankInfo& second = *season.add_rank8();
    second = first;
    second.set_index(i / 2 + 1);
    second.set_state(0);
    second.set_guess(9 - i / 3);
  }
  for (int index : {1, 4}) season.mutable_guessinfo()->add_guessindex16(index);
  season.mutable_guessinfo()->add_guessindex8(3);
}

::GuildPvpInfoResponse MakeRound(int64_t now) {
  ::GuildPvpInfoResponse round;
  round.set_flag(true);
  round.set_progress(2);
  round.set_starttime(now - 28 * Hour);
  round.set_endtime(now + 20 * Hour);
  round.set_rewardtime(now - 2 * Hour);
  Describe(0, *round.mutable_red());
  Describe(8, *round.mutable_blue());
  round.mutable_red()->set_score(1240);
  round.mutable_blue()->set_score(1105);
  constexpr int64_t holders[] = {Bucket, Bucket, Bucket, 0, Feet, 0, Feet, 0, Feet};
  for (int i = 0; i < 9; ++i) {
    ::GuildCity& city = *round.add_city();
    city.set_id(i + 1);
    city.set_guildid(holders[i]);
    city.set_teamcount(4);
    city.set_battleteamcount(i == 1 || i == 4 ? 2 : 0);
  }
  for (int city : {8, 6}) {
    round.mutable_city(city - 1)->mutable_state()->set_type(city == 8 ? 1 : 3);
    round.mutable_city(city - 1)->mutable_state()->set_endtime(now + Hour);
  }
  for (const GuildBattlePvPFormationPrototype& row : GuildBattlePvPFormationPrototypeDatas) {
    ::GuildBattleFormation& team = *round.add_formation();
    team.set_id(row.Id);
    team.set_point(20 * row.Id - 20);
    if (row.Id != 1) continue;
    for (int64_t uuid : PlayerData::Get().Formation().At(1)->HeroIDS) team.add_herouuid(uuid);
    team.set_wincount(2);
    team.set_lastwintime(now - Hour / 2);
  }
  ::GuildItemBuff& sheet = *round.add_itembuff();
  sheet.set_id(1);
  sheet.set_cityid(2);
  sheet.set_guildid(Bucket);
  sheet.set_endtime(now + 4 * Hour);
  auto report = [&](int kind, std::initializer_list<const char*> parameters) {
    ::GuildPvpRecord& record = *round.add_record();
    record.set_typeid_(kind);
    record.set_time(now - Hour * (12 - round.record_size()));
    for (const char* parameter : parameters) record.add_param(parameter);
  };
  report(1, {"5001", "2"});
  report(3, {"5003", "Hester Brine"});
  report(5, {"5001", "2", "16,16001,15"});
  report(7, {"8"});
  return round;
}

void Fight() {
  const int64_t now = TimeUtils::GetServerTimeMS();
  Join();
  GuildPvPManager& war = GuildPvPManager::Get();
  ::GuildPvpRankResponse season;
  FillSeason(season, now);
  war.UpdateRankInfos(season);
  war.UpdateInfo(MakeRound(now));
  PlayerNews::Tell();
  // Who joins a guild asks for its war. The server's own season comes first, and this one takes its place.
  GetGvGInfoCommand.Send({engine::Nobody, [season](const auto&) {
                            GuildPvPManager::Get().UpdateRankInfos(season);
                            PlayerNews::Tell();
                          }});
}

void Defend() {
  constexpr int mill = 2;
  ::GuildCityInfo city;
  city.set_id(mill);
  city.set_guildid(Bucket);
  constexpr const char* names[] = {"Tilda Pikestaff", "Bram Oatley", "Fenja Lamp"};
  constexpr const char* squads[][2] = {
      {"lanternkeep_01", "oda_01"}, {"mossjaw_01", "gorrum_01"}, {"lanternkeep_01", "ingra_01"}};
  for (int i = 0; i < 3; ++i) {
    ::DefenseFormation& place = *city.add_defense();
    place.set_teamid(i + 1);
    place.set_type(2);
    place.set_uid(i + 1);
    place.set_name(names[i]);
    place.set_icon(i + 2);
    place.set_avatarframeid(1);
    place.set_profession(i + 1);
    place.set_gvgformationid(i + 1);
    place.set_wincount(i);
    for (const char* unit : squads[i]) {
      ::BattleHero& card = *place.add_hero();
      card.set_configid(unit);
      card.set_level(12);
      card.set_star(1);
    }
  }
  city.mutable_defense(1)->set_battlelockendtime(TimeUtils::GetServerTimeMS() + Hour);
  city.add_defense()->set_teamid(4);
  ::DefenseFormation& guard = *city.add_defense();
  guard.set_teamid(5);
  guard.set_type(1);
  guard.set_uid(21);
  GuildPvPManager::Get().UpdateCityInfo(city);
}

const DialogSample<GvGMainDialog> map([](GvGMainDialog&) {
  auto& chat = PlayerData::Get().Record<ChatManager>();
  chat.AddOneGvGSystemChat("Smoke over Lost Luggage. Somebody has cooked.", TimeUtils::GetServerTimeMS());
  ::ChatMessage message;
  message.set_type(GUILD_CHAT);
  message.set_playername("Tilda Pikestaff");
  message.set_content("Two into Dry Well. Then lunch.");
  chat.HandleNewChatMessage(message);
  Fight();
});
const DialogSample<GvGCityDialog> city([](GvGCityDialog& dialog) {
  Fight();
  Defend();
  dialog.SetData(2);
});
const DialogSample<GuildBattleSeleteFormationDialog> squads([](GuildBattleSeleteFormationDialog& dialog) {
  Fight();
  dialog.ShowForChange();
});
const DialogSample<GuildBattleBuyFormationPointDialog> points([](GuildBattleBuyFormationPointDialog& dialog) {
  dialog.OnInit(1, 0, 3);
});
const DialogSample<GuildBattleKnapsackDialog> store([](GuildBattleKnapsackDialog&) { Fight(); });
const DialogSample<GuildBattleBuyItemDialog> thing([](GuildBattleBuyItemDialog& dialog) {
  dialog.OnInit(GuildBattlePvPItemPrototypeDatas[1]);
});
const DialogSample<GvGScheduleDialog> schedule([](GvGScheduleDialog& dialog) {
  Fight();
  dialog.SetData();
});
const DialogSample<GvGGuessDialog> guesses([](GvGGuessDialog& dialog) {
  Fight();
  dialog.SetData();
});
const DialogSample<GuildBattleExplainDialog> rules([](GuildBattleExplainDialog& dialog) {
  Fight();
  dialog.OnInit();
});

}  // namespace

}  // namespace gallery
