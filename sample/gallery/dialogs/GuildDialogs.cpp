#include "features/guild/GuildAirShipMainDialog.h"
#include "features/guild/GuildAirShipTradeRecordDialog.h"
#include "features/guild/GuildAirShipUpgradeDialog.h"
#include "features/guild/GuildAirship.h"
#include "features/guild/GuildAirshipMaterialScienceDialog.h"
#include "features/guild/GuildCreateMainDialog.h"
#include "features/guild/GuildDialog.h"
#include "features/guild/GuildEventDialog.h"
#include "features/guild/GuildInfoMainDialog.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildManageDialog.h"
#include "features/guild/GuildManager.h"
#include "features/guild/GuildSearchDialog.h"
#include "features/guild/GuildSeleteBadgeAndFlagDialog.h"
#include "features/guild/GuildTechDialog.h"
#include "features/guild/GuildTechs.h"
#include "features/guildboss/GuildBossDialog.h"
#include "features/guildboss/GuildBossRankDialog.h"
#include "features/guildboss/PlayerGuildBoss.h"
#include "gallery/DialogSample.h"
#include "guild.pb.h"
#include "guildAirship.pb.h"
#include "guildTech.pb.h"
#include "model/ERewardType.h"
#include "model/PlayerData.h"
#include "model/PlayerNews.h"
#include "model/Price.h"

namespace gallery {

using namespace game;

namespace {

void Add(::GuildHallInfo& guild, int64_t uid, const char* name, int icon, int job, int gave) {
  ::GuildMemberInfo& member = *guild.add_members();
  member.set_uid(uid);
  member.set_name(name);
  member.set_icon(icon);
  member.set_avatarframeid(1);
  member.set_level(20 - icon);
  member.set_permissions(job);
  member.set_weekvalue(gave / 10);
  member.set_totalvalue(gave);
}

constexpr int Bram = 2;

// The player leads it.
void Found() {
  ::GuildHallInfo guild;
  guild.set_uuid(5017);
  guild.set_name("The Second Spoon");
  guild.set_icon(8);
  guild.set_iconbg(6);
  guild.set_flag(4);
  guild.set_level(5);
  guild.set_exp(600);
  guild.set_languageid(1);
  guild.set_joinlevel(4);
  guild.set_announcement("Soup at eight. Bring your own spoon.");
  guild.set_declaration("We take everybody.");
  Add(guild, PlayerData::Get().Uuid, "Mara Quickwater", 1, GuildJob::Leader, 2940);
  Add(guild, Bram, "Bram Oatley", 3, GuildJob::Deputy, 18940);
  Add(guild, 3, "Fenja Lamp", 6, GuildJob::Member, 9205);
  Add(guild, 4, "Ottilie Reed", 5, GuildJob::Member, 12870);
  ::GuildApplyInfo& wim = *guild.add_applyinfo();
  wim.set_uid(5);
  wim.set_name("Wim Oarlock");
  wim.set_icon(1);
  wim.set_avatarframeid(1);
  wim.set_level(12);
  GuildManager::Get().UpdateGuildInfo(guild);
  PlayerNews::Tell();
}

void Cook() {
  ::GuildTechListResponse known;
  known.set_techswitch(true);
  known.set_tech2count(1);
  for (const auto& [id, level] : {std::pair(1, 4), {2, 3}, {3, 3}, {4, 1}, {8, 2}}) {
    ::GuildTech& tech = *known.add_tech();
    tech.set_id(id);
    tech.set_level(level);
    tech.set_exp(62);
  }
  GuildTechs::Get() = GuildTechs(known);
}

const DialogSample<GuildDialog> hall([](GuildDialog&) {
  Found();
  Cook();
});
const DialogSample<GuildEventDialog> events([](GuildEventDialog&) { Found(); });
const DialogSample<GuildInfoMainDialog> information([](GuildInfoMainDialog& dialog) {
  Found();
  dialog.ShowOwn();
});
const DialogSample<GuildManageDialog> member([](GuildManageDialog& dialog) {
  Found();
  dialog.SetData(Bram);
});
const DialogSample<GuildTechDialog> pantry([](GuildTechDialog& dialog) {
  Found();
  Cook();
  dialog.SetData(TechTree::Recipes);
  dialog.SetCurSelectTech(3);
});
const DialogSample<GuildBossDialog> boss([](GuildBossDialog&) {
  Found();
  Cook();
  PlayerGuildBoss::Get() = {.Score = 1620, .ReceivedIds = {1, 2}, .BattleCount = 4};
});
const DialogSample<GuildBossRankDialog> bossRanks([](GuildBossRankDialog&) { Found(); });
void Fuel() {
  Found();
  Cook();
  GuildAirship::Get() = {.Level = 3,
                         .Progress = {22, 35, 9},
                         .TotalFuel = 320,
                         .MyFuel = 20,
                         .PeatToday = 1,
                         .DiamondsToday = 0};
}

const DialogSample<GuildAirShipMainDialog> airship([](GuildAirShipMainDialog&) { Fuel(); });
const DialogSample<GuildAirShipUpgradeDialog> rebuilding([](GuildAirShipUpgradeDialog&) { Fuel(); });
const DialogSample<GuildAirshipMaterialScienceDialog> nails([](GuildAirshipMaterialScienceDialog& dialog) {
  Fuel();
  constexpr int id = 1014, inUnit = 5, missing = 13;
  dialog.OnInit({game::ERewardType::ResourceType, id, inUnit}, missing, {engine::Nobody, [](int) {}});
});
const DialogSample<GuildAirShipTradeRecordDialog> logbook([](GuildAirShipTradeRecordDialog& dialog) {
  Fuel();
  ::GuildAirshipRecordListResponse trips;
  for (const ::GuildMemberInfo& member : GuildManager::Get().GuildHalInfo()->members()) {
    ::GuildAirshipRecord& trip = *trips.add_record();
    trip.set_uid(member.uid());
    trip.set_name(member.name());
    trip.set_icon(member.icon());
    trip.set_avatarframeid(1);
    trip.set_level(member.level());
    trip.set_fuel(30);
    for (const auto& [id, count] : {std::pair(2, 110), {1011, 10}, {1, 30}}) {
      ::AirshipReward& reward = *trip.add_reward();
      reward.set_type(static_cast<int>(game::ERewardType::ResourceType));
      reward.set_id(id);
      reward.set_count(count);
    }
  }
  dialog.OnInit(trips);
});
const DialogSample<GuildSearchDialog> search([](GuildSearchDialog& dialog) {
  GuildManager::Get().OnLeft();
  dialog.SetData();
  dialog.OnClickSuggestBtn();
});
const DialogSample<GuildCreateMainDialog> creation([](GuildCreateMainDialog& dialog) { dialog.OnInit(); });
const DialogSample<GuildSeleteBadgeAndFlagDialog> badges([](GuildSeleteBadgeAndFlagDialog& dialog) {
  dialog.OnInit(GuildChangeBadgeType::BadgeFg, 1, {engine::Nobody, [](int) {}});
});

}  // namespace

}  // namespace gallery
