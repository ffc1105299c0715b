#include "server/Guilds.h"

#include "engine/core/DateTime.h"
#include "engine/io/Files.h"
#include "features/guild/GuildJobPrototype.h"
#include "foundation/TimeUtils.h"
#include "guildWork.pb.h"
#include "model/PlayerDataKey.h"
#include "server/Texts.h"
#include "server/View.h"
#include "server/Weekends.h"

namespace server {

using engine::Json;
using game::GuildJob;

namespace {

// What an inhabitant has given to his guild before the first player came.
void AddPerson(::GuildHallInfo& hall, const Inhabitant& person) {
  constexpr int worth = 10, days = 200, daysOfWeek = 7;
  ::GuildMemberInfo& member = *hall.add_members();
  member.set_uid(Player::UidOf(person.Row.Int("aid")));
  member.set_permissions(person.Row.Int("job"));
  const int64_t aDay = person.Row.Int("giftsADay") * worth;
  member.set_weekvalue(aDay * ((engine::DateTime::Now().DayOfWeek() + daysOfWeek - 1) % daysOfWeek));
  member.set_totalvalue(aDay * days);
}

void AddStraw(::GuildHallInfo& hall, const Json& row) {
  constexpr int places = 10'000;
  ::GuildMemberInfo& member = *hall.add_members();
  member.set_uid(hall.uuid() * places + hall.members_size());
  member.set_name(row.Text("name"));
  member.set_icon(row.Int("icon"));
  member.set_level(row.Int("level"));
  member.set_avatarframeid(1);
  member.set_permissions(GuildJob::Member);
}

void AddGuild(::KeptGuild& guild, const Json& row) {
  ::GuildHallInfo& hall = *guild.mutable_hall();
  hall.set_uuid(row.Long("uuid"));
  hall.set_name(row.Text("name"));
  hall.set_icon(row.Int("icon"));
  hall.set_iconbg(row.Int("iconBg"));
  hall.set_flag(row.Int("flag"));
  hall.set_languageid(row.Int("languageId"));
  hall.set_level(row.Int("level"));
  hall.set_exp(row.Int("exp"));
  hall.set_joinlevel(row.Int("joinLevel"));
  hall.set_autojoin(row["autoJoin"].AsBool());
  hall.set_announcement(row.Text("announcement"));
  hall.set_declaration(row.Text("declaration"));
  ResourceOf(guild, static_cast<int>(game::PlayerDataKey::GuildCoin)).set_count(row.Int("guildGold"));
  guild.mutable_work()->mutable_ship()->set_level(row.Int("airship"));
  for (const Json& recipe : row["recipes"]) {
    ::GuildTech& tech = *guild.mutable_work()->add_tech();
    tech.set_id(recipe.At(0).AsInt());
    tech.set_level(recipe.At(1).AsInt());
  }
  guild.set_strangers(row.Int("strangers"));
  for (const std::string& id : row.Texts("people"))
    for (const auto& [aid, person] : Inhabitant::All())
      if (person.Row.Text("id") == id) AddPerson(hall, person);
  for (const Json& extra : row["extras"]) AddStraw(hall, extra);
}

// What a guild has written itself is no term.
std::string Translated(const std::string& text, int language) {
  const std::string translated = FindText(text, language);
  return translated.empty() ? text : translated;
}

}  // namespace

game::Messages<::KeptGuild>& AllGuilds(Players& players) {
  auto& guilds = *players.Kept<::AllGuilds>().mutable_guild();
  if (guilds.empty())
    for (const Json& row : Json::Parse(engine::Files::Read("sample/server/guilds.json"))["guilds"])
      AddGuild(*guilds.Add(), row);
  return guilds;
}

::KeptGuild* FindGuildOf(Player& player) {
  for (::KeptGuild& guild : AllGuilds(player.Everybody)) {
    if (!FindMember(guild, player.Uid())) continue;
    BeginWeek(guild);
    return &guild;
  }
  return nullptr;
}

::KeptGuild& GuildOf(Player& player) {
  if (::KeptGuild* guild = FindGuildOf(player)) return *guild;
  throw Refusal(NoGuild);
}

::GuildMemberInfo* FindMember(::KeptGuild& guild, int64_t uid) {
  auto& members = *guild.mutable_hall()->mutable_members();
  const auto member = std::ranges::find(members, uid, &::GuildMemberInfo::uid);
  return member == members.end() ? nullptr : &*member;
}

::GuildResource& ResourceOf(::KeptGuild& guild, int id) {
  auto& resources = *guild.mutable_hall()->mutable_guildresource();
  const auto kept = std::ranges::find(resources, id, &::GuildResource::id);
  if (kept != resources.end()) return *kept;
  ::GuildResource& resource = *resources.Add();
  resource.set_id(id);
  return resource;
}

bool IsAllowed(int job, game::GUILD_PERMISSION_TYPE what) {
  return std::ranges::count(game::GuildJobPrototypeDatas[job].JurisdictionId, static_cast<int>(what)) > 0;
}

void NeedPermission(Player& player, game::GUILD_PERMISSION_TYPE what) {
  if (!IsAllowed(FindMember(GuildOf(player), player.Uid())->permissions(), what)) throw Refusal(NotAllowed);
}

::GuildHallInfo HallFor(Player& player, const ::KeptGuild& guild) {
  ::GuildHallInfo hall = guild.hall();
  hall.set_announcement(Translated(hall.announcement(), player.Language));
  hall.set_declaration(Translated(hall.declaration(), player.Language));
  for (::GuildMemberInfo& member : *hall.mutable_members())
    if (Player* other = player.Everybody.FindByUid(member.uid())) Describe(*other, member);
  const auto own = std::ranges::find(*hall.mutable_members(), player.Uid(), &::GuildMemberInfo::uid);
  if (const int praised = GuildToday(player).praised(); praised != 0 && own != hall.members().end()) {
    own->set_lastclickthumbtime(game::TimeUtils::GetTimeMS());
    own->set_clickthumbindex(praised);
  }
  for (::GuildApplyInfo& applicant : *hall.mutable_applyinfo())
    if (Player* other = player.Everybody.FindByUid(applicant.uid())) Describe(*other, applicant);
  const Weekend next = Weekend::Next();
  for (const Weekend& weekend : {next, Weekend(next.Week + 1)}) {
    ::GuildRoguelikeInfo& window = *hall.add_guildrogueinfos();
    window.set_id(weekend.Map());
    window.set_starttime(weekend.Start());
    window.set_endtime(weekend.End());
  }
  return hall;
}

}  // namespace server
