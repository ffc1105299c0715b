/*
 * Keeps for each guild a chief whom its members fight at the weekend, on two maps that take turns
 * by the week. Those who ask go through ChiefOf, which first plays the hours that the inhabitants
 * have missed and, once a new weekend is on, puts a fresh chief in place of the old. Lives are
 * taken in Strike alone, which also tells the players and mails them their share at the last one.
 * The other functions turn times into weeks and put the chief's lives on the map.
 */
#include "server/Weekends.h"

#include <random>

#include "battle/sim/RougeGuildBossPrototype.h"
#include "engine/core/Format.h"
#include "features/waysdown/RougeDetailPrototype.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "features/waysdown/RougePrototype.h"
#include "foundation/TimeUtils.h"
#include "guildPush.pb.h"
#include "rouge.pb.h"
#include "server/Answer.h"
#include "server/Guilds.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Visit.h"
#include "weekends.pb.h"

namespace server {

namespace {

constexpr int64_t WeekLong = 7 * Day;
// Week 0 begins here, and the others follow at steps of seven days.
constexpr int64_t FirstWeek = FirstMonday + 4 * Hour;

// How it goes on each of the two maps.
struct Rules {
  int Map;
  int Share;                // the reward that each member gets when the chief has lost all his lives
  int LeastADay, MostADay;  // how often each inhabitant beats him
};
const Rules& RulesOf(int64_t week) {
  static constexpr Rules rules[] = {{game::RougeLikeDataManager::BigHats, 30075, 5, 10},
                                    {game::RougeLikeDataManager::ManyFeet, 30065, 6, 12}};
  // Even weeks get the first map, odd ones the second. The week must not be negative, since the
  // remainder would be too.
  return rules[week % 2];
}

// The row's own map number leads to another table, and only there stands the map that is compared.
const game::RougeNpcPrototype& NpcOfChief(int map) {
  for (const game::RougeNpcPrototype& npc : game::RougeNpcPrototypeDatas)
    if (npc.NpcType == game::RougeNpcType::GuildBoss && game::RougePrototypeDatas[npc.MapId].MapId == map)
      return npc;
  throw engine::EngineException(engine::Format("map {0} has no chief", map));
}

int RowOfChief(int map) {
  return game::RougeDetailPrototypeDatas[NpcOfChief(map).EventId].GuildRogueBossID.at(0);
}

void Tell(Player& member, int map, int lives) {
  const game::RougeNpcPrototype& npc = NpcOfChief(map);
  GuildRougeBossHpPush push;
  push.set_playid(map);
  push.set_bossid(RowOfChief(map));
  push.set_npcid(npc.Id);
  push.set_hp(lives);
  // A dead chief must also vanish from the page. The answer that does this has fields for the
  // member's own state, which are filled with what he has now.
  if (lives < 1) {
    const RougeInfoResponse& ways = member.Kept<GuildWays>().ways();
    RougeActionResponse& result = *push.mutable_rougeresponse();
    result.set_id(map);
    result.set_hp(ways.hp());
    result.set_skip(ways.skip());
    result.set_failbuff(ways.failbuff());
    UpdateEvent& page = *result.add_updateevent();
    page.set_mapid(npc.MapId);
    page.add_delete_(npc.Id);
  }
  member.PushIfHere("guildPush.rougeLikeBossHp", push);
}

// `striker` hears of it by the answer to his battle.
void Strike(Players& everybody, const ::KeptGuild& guild, GuildChief& chief, int falls,
            const Player* striker = nullptr) {
  constexpr int hadEnough = 19;
  const Rules& rules = RulesOf(chief.week());
  // No more lives can go than are left: 8 falls against 3 lives count as 3. Against a dead chief
  // nothing remains, so nobody is told or paid again.
  falls = std::clamp(falls, 0, chief.lives());
  if (falls == 0) return;
  chief.set_lives(chief.lives() - falls);
  for (const ::GuildMemberInfo& one : guild.hall().members()) {
    Player* member = everybody.FindByUid(one.uid());
    if (!member || member->Person) continue;
    if (member != striker) Tell(*member, rules.Map, chief.lives());
    GuildWays& ways = member->Kept<GuildWays>();
    // The week paid is kept with the member and not with the guild, so somebody who changes guilds
    // gets one share a week.
    if (chief.lives() > 0 || ways.paidweek() == chief.week()) continue;
    ways.set_paidweek(chief.week());
    SendMail(*member, hadEnough, {rules.Share});
  }
}

// Each inhabitant in the guild fights the chief once a day, in the hour in which he gets up.
void LetPeopleFight(Players& everybody, const ::KeptGuild& guild, GuildChief& chief) {
  const Rules& rules = RulesOf(chief.week());
  const int64_t end = std::min(game::TimeUtils::GetTimeMS(), Weekend(chief.week()).End());
  int falls = 0;
  // Starts with the first full hour not fought yet, so none counts twice. If they fought until
  // 12:00 and it is 14:20, the hours 13 and 14 follow.
  for (int64_t hour = chief.foughtuntil() / Hour + 1; hour * Hour <= end; ++hour) {
    chief.set_foughtuntil(hour * Hour);
    const engine::DateTime time = engine::DateTime::FromUnixMilliseconds(hour * Hour).ToLocal();
    for (const ::GuildMemberInfo& one : guild.hall().members()) {
      const Player* member = everybody.FindByUid(one.uid());
      const Inhabitant* person = member ? member->Person : nullptr;
      if (!person || !person->IsAwake(time) || person->Row["awake"].At(0).At(0).AsInt() != time.Hour())
        continue;
      // The seed depends on the hour and the person alone, so it makes no difference when the hour
      // is played.
      std::seed_seq seed{hour, one.uid()};
      std::mt19937 dice(seed);
      // Both bounds can come up: with 5 and 10 the remainder is 0 to 5.
      falls += rules.LeastADay + static_cast<int>(dice() % (rules.MostADay - rules.LeastADay + 1));
    }
  }
  // One strike for all the hours, so that the players hear of it once.
  Strike(everybody, guild, chief, falls);
}

// Of this weekend, or of the last one before it.
GuildChief& ChiefOf(Players& everybody, const ::KeptGuild& guild) {
  GuildChief& chief = (*everybody.Kept<GuildChiefs>().mutable_ofguild())[guild.hall().uuid()];
  // The last weekend is finished first, under its own rules and with its shares paid, before
  // another chief takes over the entry. Week 0 marks an entry that was just made.
  if (chief.week() != 0) LetPeopleFight(everybody, guild, chief);
  const Weekend weekend = Weekend::Next();
  if (chief.week() == weekend.Week || !weekend.IsOn()) return chief;
  // The week must be set before the people fight, as the rules and the end of the weekend follow
  // from it.
  chief.set_week(weekend.Week);
  chief.set_lives(game::RougeGuildBossPrototypeDatas[RowOfChief(weekend.Map())].SoulPoint);
  chief.set_foughtuntil(weekend.Start());
  LetPeopleFight(everybody, guild, chief);
  return chief;
}

// The answer is not needed here; asking for the chief is what plays the missed hours.
const Visit people([](Player& player, int64_t) {
  if (const ::KeptGuild* guild = FindGuildOf(player)) ChiefOf(player.Everybody, *guild);
});

}  // namespace

int64_t WeekOfMap(int64_t time) {
  // Division drops the rest: ten days after the first week began it is week 1, which began on the
  // seventh.
  return (time - FirstWeek) / WeekLong;
}

int64_t BeginningOf(int64_t week) {
  return FirstWeek + week * WeekLong;
}

Weekend Weekend::Next() {
  return Weekend(WeekOfMap(game::TimeUtils::GetTimeMS()));
}

int Weekend::Map() const {
  return RulesOf(Week).Map;
}

int64_t Weekend::Start() const {
  // Weeks begin at 4 in the morning, so 8 hours more make noon.
  constexpr int64_t fridayNoon = 4 * 24 * Hour + 8 * Hour;
  return BeginningOf(Week) + fridayNoon;
}

bool Weekend::IsOn() const {
  const int64_t now = game::TimeUtils::GetTimeMS();
  return Start() <= now && now < End();
}

int LivesOfChief(Player& player) {
  const ::KeptGuild& guild = GuildOf(player);
  // Without this, ChiefOf would answer with the lives of an earlier chief.
  if (!Weekend::Next().IsOn()) throw Refusal(Gone);
  return ChiefOf(player.Everybody, guild).lives();
}

int StrikeChief(Player& player, int falls) {
  const ::KeptGuild& guild = GuildOf(player);
  GuildChief& chief = ChiefOf(player.Everybody, guild);
  // The inhabitants may have taken lives in ChiefOf just before, so the falls are measured against
  // what they left.
  Strike(player.Everybody, guild, chief, falls, &player);
  return chief.lives();
}

void ShowChief(int lives, ::RougeInfoResponse& ways) {
  for (RougeMap& map : *ways.mutable_rougemap())
    for (auto event = map.mutable_event()->begin(); event != map.mutable_event()->end(); ++event) {
      if (game::RougeNpcPrototypeDatas[event->npcid()].NpcType != game::RougeNpcType::GuildBoss) continue;
      event->set_guildbosshp(lives);
      // Erasing makes the iterator useless, so the loop must be left right after it. There is one
      // chief to find, and the search ends with him in either case.
      if (lives < 1) map.mutable_event()->erase(event);
      return;
    }
}

}  // namespace server
