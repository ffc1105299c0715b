/*
 * Plays one round between two guilds on a record that outlives this object: the cities as players
 * see them and, in a second list, the places in them with their squads. Begin must have filled
 * both lists first, since lookups by city id expect a hit. PlayUntil then moves the clock m_Now
 * through the past by full hours, in which squads act, attack and move in, and the cities pay from
 * time to time. Whoever changes who stands where ends with Count, whose totals tell when a city
 * has fallen. Tell sends the outcome to the players; MoveIn, Leave and Beat leave that call to
 * others.
 */
#include "server/WarRound.h"

#include <cmath>

#include "battle.pb.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "data/RewardPrototype.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/io/Files.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guildwar/GvGCityPrototype.h"
#include "features/guildwar/GvGNPCPrototype.h"
#include "features/guildwar/GvGSystemPrototype.h"
#include "features/guildwar/GvGTimePrototype.h"
#include "foundation/TimeUtils.h"
#include "guild_pvp_push.pb.h"
#include "model/PlayerDataKey.h"
#include "server/BattleMode.h"
#include "server/Guilds.h"
#include "server/NewDay.h"
#include "server/View.h"

namespace server {

namespace {

// Squads are numbered from 1 up to this; FreeSquadOf answers 0 when none is free.
constexpr int SquadsOfAHand = 2;

// Empty has to stay 0: a new place, or one that Leave has cleared, has no type set and counts as
// free by that.
enum Place { Empty, Guard, Squad };
// JustTaken and Shut hold only until the state's end time. Nothing here sets a city back to Quiet
// afterwards, so compare the time as well as the type.
enum CityState { Quiet, Smoke, JustTaken, Shut };
enum Record { MovedIn = 1, Left, ThreeInARow, CityWon, Paid, PaidAtTheEnd, Smokes, GatesShut };

// AddEnemy writes into the answer to a battle, so an answer is made just for its list of monsters,
// which is copied out before it goes.
game::Messages<::BattleHero> CardsOf(const game::GvGNPCPrototype& guard, int level) {
  ::BattleStartResponse reply;
  for (const std::string& unit : game::PvEBattles[guard.BattleID].Formation) AddEnemy(unit, level, 1, reply);
  return reply.monster();
}

}  // namespace

::KeptGuild* FindGuild(Players& everybody, int64_t uuid) {
  for (::KeptGuild& guild : AllGuilds(everybody))
    if (guild.hall().uuid() == uuid) return &guild;
  return nullptr;
}

const engine::Json& WarRules() {
  // Read at the first call and kept while the program runs, so later changes to the file have no
  // effect until it starts again.
  static const engine::Json rules = engine::Json::Parse(engine::Files::Read("sample/server/war.json"));
  return rules;
}

// Members who are real players are left out, as they send their squads themselves. Inhabitants
// come with the cards of their first formation, and members without a player, as well as the
// guild's strangers, with those of a guard.
std::vector<::DefenseFormation> SquadsOf(Players& everybody, const ::KeptGuild& guild) {
  std::vector<::DefenseFormation> squads;
  // The reference that this returns holds only until the next squad is added, since the vector may
  // then move.
  auto add = [&](int64_t uid, const std::string& name, int icon, int job) -> ::DefenseFormation& {
    ::DefenseFormation& squad = squads.emplace_back();
    squad.set_type(Squad);
    squad.set_uid(uid);
    squad.set_name(name);
    squad.set_icon(icon);
    squad.set_avatarframeid(1);
    squad.set_profession(job);
    return squad;
  };
  // Members who are no players fight with the cards of a guard, at their own level.
  auto addStraw = [&](int64_t uid, const std::string& name, int icon, int job, int level) {
    // The same uid gets the same guard at each call. With 10 guards in the table, uid 47 fights
    // with the cards of number 7.
    const auto guard = static_cast<int>(uid % game::GvGNPCDatas.Size());
    *add(uid, name, icon, job).mutable_hero() = CardsOf(game::GvGNPCDatas.At(guard), level);
  };
  for (const ::GuildMemberInfo& member : guild.hall().members()) {
    Player* player = everybody.FindByUid(member.uid());
    if (!player) {
      addStraw(member.uid(), member.name(), member.icon(), member.permissions(), member.level());
    } else if (player->Person) {
      const Init& state = player->Kept<Init>();
      ::DefenseFormation& squad = add(member.uid(), state.name(), state.icon(), member.permissions());
      squad.set_avatarframeid(state.avatarframeid());
      AddCards(*player, state.formation(0).herouuid(), *squad.mutable_hero());
    }
  }
  // Strangers need uids that stay the same from call to call, or FreeSquadOf could not find them
  // again. Guild 12 gives its third one 12 * 10000 + 2 = 120002, which stays unique among
  // strangers while a guild has at most 10000 of them. With a hall of level 5 their levels run
  // from 14 to 17.
  constexpr int placesOfAGuild = 10'000, faces = 6;
  for (int i = 0; i < guild.strangers(); ++i)
    addStraw(guild.hall().uuid() * placesOfAGuild + i, guild.hall().name(), 1 + i % faces,
             game::GuildJob::Member, 4 + 2 * guild.hall().level() + i % 4);
  return squads;
}

// Cards of levels 20, 22 and 24 after three wins make 22 - 3 = 19. A squad without cards has a
// mean of 0, as the divisor is at least 1.
double StrengthOf(const ::DefenseFormation& squad) {
  double levels = 0;
  for (const ::BattleHero& card : squad.hero()) levels += card.level();
  return levels / std::max(squad.hero_size(), 1) - squad.wincount();
}

// A logistic curve: equal squads win half of the time, one that is 4.5 levels ahead about 73 times
// in 100, and one that is 9 ahead about 88 times. It gets close to 0 and 1 for great differences,
// so a weak squad keeps a small chance.
double ChanceToWin(double ours, double theirs) {
  constexpr double width = 4.5;
  return 1 / (1 + std::exp((theirs - ours) / width));
}

WarRound::WarRound(Players& everybody, ::KeptRound& kept)
    : m_Everybody(everybody), m_Kept(kept), m_Now(game::TimeUtils::GetTimeMS()) {}

// --- Who is where ---

::GuildCity& WarRound::City(int cityId) const {
  return *std::ranges::find(*Seen().mutable_city(), cityId, &::GuildCity::id);
}

::GuildCityInfo& WarRound::DefenceOf(int cityId) const {
  return *std::ranges::find(*m_Kept.mutable_city(), cityId, &::GuildCityInfo::id);
}

::DefenseFormation* WarRound::FindPlace(int cityId, int placeId) const {
  auto& places = *DefenceOf(cityId).mutable_defense();
  const auto place = std::ranges::find(places, placeId, &::DefenseFormation::teamid);
  return place == places.end() ? nullptr : &*place;
}

// Beat sets the owner to 0 and writes the winners into the state. They count as holders until the
// end time; if nobody has moved in by then, the city belongs to nobody.
int64_t WarRound::HolderOf(int cityId) const {
  const ::GuildCity& city = City(cityId);
  const bool isJustTaken = city.state().type() == JustTaken && m_Now < city.state().endtime();
  return isJustTaken ? city.state().guildid() : city.guildid();
}

bool WarRound::IsShut(int cityId) const {
  const ::CityState& state = City(cityId).state();
  return state.type() == Shut && m_Now < state.endtime();
}

// Socks, the right to strike back and holding the city itself open the way at once. Otherwise the
// city must border on one that the guild holds, and a city just taken counts for that too.
bool WarRound::CanReach(int64_t guild, int cityId) const {
  constexpr int socks = 2;
  const bool hasSocks = std::ranges::any_of(Seen().itembuff(), [&](const ::GuildItemBuff& buff) {
    return buff.id() == socks && buff.guildid() == guild && m_Now < buff.endtime();
  });
  const bool strikesBack = Seen().overguildid() == guild && m_Now < Seen().overtime();
  if (hasSocks || strikesBack || HolderOf(cityId) == guild) return true;
  bool hasCity = false;
  for (const game::GvGCityPrototype& city : game::GvGCityDatas) {
    if (HolderOf(city.Id) != guild) continue;
    if (std::ranges::count(city.ConnectCitys, cityId) > 0) return true;
    hasCity = true;
  }
  // A guild that holds nothing has no borders to start from, so it may go anywhere; otherwise it
  // could not come back into the round.
  return !hasCity;
}

// Writes the totals that players see and that Beat, Act and Attack rely on. Call it after a place
// is filled, emptied or locked. A lock that has run out is not counted, even if it has not been
// reset yet.
void WarRound::Count(int cityId) {
  const auto& places = DefenceOf(cityId).defense();
  City(cityId).set_teamcount(static_cast<int>(
      std::ranges::count_if(places, [](const auto& place) { return place.type() != Empty; })));
  City(cityId).set_battleteamcount(static_cast<int>(
      std::ranges::count_if(places, [&](const auto& place) { return place.battlelockendtime() > m_Now; })));
}

static void SetState(::GuildCity& city, CityState state, int64_t until, int64_t guild) {
  city.mutable_state()->set_type(state);
  city.mutable_state()->set_endtime(until);
  city.mutable_state()->set_guildid(guild);
}

// The place must exist and be free. The first squad to enter a city of another owner, or of none,
// makes it its guild's, shuts it for some minutes and reports it; those that follow just take
// their places.
void WarRound::MoveIn(int64_t guild, int cityId, int placeId, const ::DefenseFormation& squad) {
  ::DefenseFormation& place = *FindPlace(cityId, placeId);
  // This overwrites the whole place, its number included, so the number is set again right after.
  // Wins and a lock are taken over from the squad as well.
  place = squad;
  place.set_teamid(placeId);
  ::GuildCity& city = City(cityId);
  if (city.guildid() != guild) {
    city.set_guildid(guild);
    DefenceOf(cityId).set_guildid(guild);
    SetState(city, Shut, m_Now + WarRules().Int("shutMinutes") * Minute, guild);
    AddRecord(MovedIn, {std::to_string(guild), std::to_string(cityId)});
  }
  Count(cityId);
}

// The city keeps its owner even if this empties it; only Beat takes it away.
void WarRound::Leave(int cityId, int placeId) {
  ::DefenseFormation& place = *FindPlace(cityId, placeId);
  // A guard's uid is the number of its row and might match that of a player, so an owner is looked
  // up for squads only. This must come before the place is cleared, as it reads the type and the
  // uid.
  Player* owner = place.type() == Squad ? m_Everybody.FindByUid(place.uid()) : nullptr;
  if (owner)
    for (::GuildBattleFormation& team : *owner->Kept<::KeptWarrior>().mutable_team()) {
      if (team.id() != place.gvgformationid()) continue;
      team.set_cityid(0);
      team.set_cityteamid(0);
      ::FormationInfoPush push;
      *push.mutable_formation() = team;
      owner->PushIfHere("guildPush.formationInfo", push);
    }
  place.Clear();
  // Clear wipes the number too, and without it FindPlace would not find the place again.
  place.set_teamid(placeId);
  Count(cityId);
}

void WarRound::SetFight(int cityId, int placeId, int64_t end) {
  FindPlace(cityId, placeId)->set_battlelockendtime(end);
  Count(cityId);
}

void WarRound::LeaveAll(int64_t uid) {
  // Leave empties places but takes none out of the list, so the loop can go on while it works.
  for (const ::GuildCityInfo& city : m_Kept.city())
    for (const ::DefenseFormation& place : city.defense())
      if (place.type() == Squad && place.uid() == uid) Leave(city.id(), place.teamid());
  Tell();
}

void WarRound::Beat(int64_t winners, int cityId, int placeId) {
  Leave(cityId, placeId);
  ::GuildCity& city = City(cityId);
  if (city.teamcount() > 0) return;
  // Keep the losers before the owner is wiped: the reports and the right to strike back need them.
  const int64_t losers = city.guildid();
  city.set_guildid(0);
  DefenceOf(cityId).set_guildid(0);
  SetState(city, JustTaken, m_Now + WarRules().Int("justTakenMinutes") * Minute, winners);
  // With no guild to lose the city, there is nobody to report as beaten or to let strike back.
  if (losers == 0) return AddRecord(Smokes, {std::to_string(cityId)});
  AddRecord(Left, {std::to_string(losers), std::to_string(cityId)});
  constexpr int hoursToStrikeBack = 12;
  // Only a guild that has lost its last city may strike back. The owner of this one is already 0
  // here, so it is not counted. The round remembers a single guild for this, and a later one takes
  // its place.
  if (std::ranges::count(Seen().city(), losers, &::GuildCity::guildid) > 0) return;
  Seen().set_overguildid(losers);
  Seen().set_overtime(m_Now + game::WarRule(hoursToStrikeBack) * Hour);
}

// --- Reports ---

void WarRound::AddRecord(int type, const std::vector<std::string>& parameters) {
  constexpr int kept = 60;
  auto& records = *Seen().mutable_record();
  // Numbers go on from the last report, even after old ones are dropped, because Tell finds what
  // is new by comparing them with the last one told. The first report gets 1.
  const int64_t last = records.empty() ? 0 : records.rbegin()->uuid();
  if (records.size() >= kept) records.erase(records.begin());
  ::GuildPvpRecord& record = *records.Add();
  record.set_uuid(last + 1);
  record.set_time(m_Now);
  record.set_typeid_(type);
  record.mutable_param()->Assign(parameters.begin(), parameters.end());
}

void WarRound::CountVictory(int64_t guild, int64_t uid, const std::string& name, int wins) {
  constexpr int worthALine = 3;
  auto& season = m_Everybody.Kept<::KeptWar>();
  ++(*season.mutable_beaten())[uid];
  ++(*season.mutable_everbeaten())[uid];
  // The third, sixth and ninth win in a row get a line of their own kind, the others the common
  // one. `wins` starts at 1; a 0 would pass for three in a row.
  AddRecord(wins % worthALine == 0 ? ThreeInARow : CityWon, {std::to_string(guild), name});
}

std::vector<Player*> WarRound::Present() const {
  std::vector<Player*> present;
  for (Player* player : m_Everybody.All()) {
    const ::KeptGuild* guild = player->IsConnected ? FindGuildOf(*player) : nullptr;
    const int64_t uuid = guild ? guild->hall().uuid() : 0;
    // No guild is 0, and so is a side that is not set yet; the first test keeps these two from
    // matching.
    if (uuid != 0 && (uuid == Seen().red().guildid() || uuid == Seen().blue().guildid()))
      present.push_back(player);
  }
  return present;
}

void WarRound::Push(const std::string& name, const google::protobuf::Message& message) const {
  for (Player* player : Present()) player->PushIfHere(name, message);
}

void WarRound::Tell() {
  ::GuildPvpCityPush cities;
  *cities.mutable_city() = Seen().city();
  Push("guildPush.cityInfo", cities);
  ::GuildPvpUpdateGuildScorePush score;
  score.set_redscore(Seen().red().score());
  score.set_bluescore(Seen().blue().score());
  score.set_progress(Seen().progress());
  score.set_rewardtime(Seen().rewardtime());
  Push("guildPush.updateGuildScore", score);
  if (m_Now < Seen().overtime()) {
    ::GuildPvpInfoPush strikeBack;
    strikeBack.set_progress(Seen().progress());
    strikeBack.set_rewardtime(Seen().rewardtime());
    strikeBack.set_overtime(Seen().overtime());
    strikeBack.set_overguildid(Seen().overguildid());
    Push("guildPush.pvpInfo", strikeBack);
  }
  ::GuildPvpAddRecordPush news;
  for (const ::GuildPvpRecord& record : Seen().record())
    if (record.uuid() > m_Kept.told()) *news.add_record() = record;
  // Without news there is no last report to take the number from. That number is kept for the
  // whole round, not for each player, so a report is pushed once, to those who are there at that
  // moment.
  if (news.record().empty()) return;
  m_Kept.set_told(news.record().rbegin()->uuid());
  Push("guildPush.addRecord", news);
}

// --- Inhabitants ---

static void SetSide(::GuildBattleInfo& side, const ::KeptGuild& guild) {
  side.set_guildid(guild.hall().uuid());
  side.set_name(guild.hall().name());
  side.set_icon(guild.hall().icon());
  side.set_iconbg(guild.hall().iconbg());
}

void WarRound::Begin(const game::GvGTimePrototype& phase, int64_t seasonStart, const ::KeptGuild& red,
                     const ::KeptGuild& blue) {
  // Days count from 1 and the last one is played in full. A phase with the times 3 and 5 begins
  // two days after the season's start and ends five days after it, so it lasts three days.
  const int64_t begin = seasonStart + (phase.Time.at(0) - 1) * Day;
  // The clock stays here after Begin, so that the states and reports made below carry the time of
  // the phase and not that of the call.
  m_Now = begin;
  m_Kept.set_phase(phase.Id);
  m_Kept.set_playeduntil(begin);
  Seen().set_progress(phase.Id);
  Seen().set_starttime(begin + WarRules().Int("readyHours") * Hour);
  Seen().set_endtime(seasonStart + phase.Time.at(1) * Day);
  // Counting from the start of the fights puts the first payment one full interval after it.
  Seen().set_rewardtime(Seen().starttime());
  SetSide(*Seen().mutable_red(), red);
  SetSide(*Seen().mutable_blue(), blue);
  for (const game::GvGCityPrototype& row : game::GvGCityDatas) {
    Seen().add_city()->set_id(row.Id);
    ::GuildCityInfo& defence = *m_Kept.add_city();
    defence.set_id(row.Id);
    const int guards = WarRules()["guards"].Int(std::to_string(row.Id));
    for (int place = 1; place <= row.MaxCount; ++place) {
      ::DefenseFormation& squad = *defence.add_defense();
      squad.set_teamid(place);
      // Places beyond the guards keep the type Empty and are free to move into.
      if (place > guards) continue;
      // Guards repeat when there are fewer kinds than places: with three kinds, place 4 gets the
      // first again.
      const size_t guard = static_cast<size_t>(place - 1) % row.ProtectNpcList.size();
      const game::GvGNPCPrototype& npc = game::GvGNPCDatas[row.ProtectNpcList[guard]];
      squad.set_type(Guard);
      squad.set_uid(npc.ID);
      *squad.mutable_hero() = CardsOf(npc, npc.BattleLevel);
    }
    Count(row.Id);
  }
  // The home city keeps one place free for a player.
  const std::vector<int> homes = WarRules().Ints("homes");
  const ::KeptGuild* guilds[] = {&red, &blue};
  // The first home is red's, the second blue's, so the file may name two at most.
  for (size_t side = 0; side < homes.size(); ++side) {
    const int home = homes[side], places = game::GvGCityDatas[home].MaxCount;
    const int64_t guild = guilds[side]->hall().uuid();
    // The owner is set before anybody moves in, so MoveIn finds its own guild there and neither
    // shuts the city nor reports it.
    City(home).set_guildid(guild);
    DefenceOf(home).set_guildid(guild);
    // Guards fill the first places, so their number is also the last place taken. With 10 places
    // and 3 guards the squads get 4 to 9, place 10 stays free, and further squads stay at home.
    int place = City(home).teamcount();
    for (::DefenseFormation& squad : SquadsOf(m_Everybody, *guilds[side])) {
      if (++place >= places) break;
      squad.set_gvgformationid(1);
      MoveIn(guild, home, place, squad);
    }
  }
}

void WarRound::PlayUntil(int64_t time) {
  // Only full hours are played, and none beyond the end of the round. If it was played until 10:00
  // and it is 12:30 now, this plays 11:00 and 12:00; the half hour waits for a later call.
  const int64_t now = m_Now, end = std::min(time, Seen().endtime());
  bool hasPlayed = false;
  while (m_Kept.playeduntil() + Hour <= end) {
    m_Now = m_Kept.playeduntil() + Hour;
    m_Kept.set_playeduntil(m_Now);
    // The hours in which the guilds get ready pass without fights, the one that ends exactly at
    // the start included.
    if (m_Now <= Seen().starttime()) continue;
    PlayHour();
    hasPlayed = true;
  }
  m_Now = now;
  // The clock must be back at the present here, as locks are measured against it. EndLateFights
  // stands first so that it runs even when hours have been played.
  if ((EndLateFights() || hasPlayed) && now < Seen().endtime()) Tell();
}

bool WarRound::EndLateFights() {
  bool hasEnded = false;
  for (const ::GuildCityInfo& city : m_Kept.city())
    for (const ::DefenseFormation& place : city.defense()) {
      // An end of 0 means that nobody fights here, and a later one that the fight may still be
      // won.
      if (place.battlelockendtime() == 0 || place.battlelockendtime() > m_Now) continue;
      SetFight(city.id(), place.teamid(), 0);
      hasEnded = true;
    }
  return hasEnded;
}

// Lets the members of both guilds who are inhabitants attack, a few times a day each.
void WarRound::PlayHour() {
  // With 4 attacks a day the pause is 6 hours. The number must lie between 1 and 24, for above
  // that the pause would be 0 and nothing could be divided by it.
  const int64_t hour = m_Now / Hour, pause = 24 / WarRules().Int("attacksADay");
  for (int64_t guild : {Seen().red().guildid(), Seen().blue().guildid()}) {
    const ::KeptGuild* members = FindGuild(m_Everybody, guild);
    if (!members) continue;
    // Each squad is one turn further than the one before, which spreads the attacks over the day.
    // If hour and guild add up to 13 and the pause is 6, the fifth squad (18) and the eleventh
    // (24) act now.
    int64_t turn = hour + guild;
    for (const ::DefenseFormation& squad : SquadsOf(m_Everybody, *members))
      if (++turn % pause == 0) Act(guild, squad);
  }
  constexpr int hoursBetween = 11;
  if (m_Now - Seen().rewardtime() >= game::WarRule(hoursBetween) * Hour) Pay(m_Now >= Seen().endtime());
}

// None while all of them stand somewhere.
static int FreeSquadOf(int64_t uid, const game::Messages<::GuildCityInfo>& cities) {
  // Squad numbers serve as the index, so entry 0 stays unused.
  bool isBusy[SquadsOfAHand + 1] = {};
  for (const ::GuildCityInfo& city : cities)
    for (const ::DefenseFormation& place : city.defense())
      if (place.type() == Squad && place.uid() == uid) isBusy[place.gvgformationid()] = true;
  for (int squad = 1; squad <= SquadsOfAHand; ++squad)
    if (!isBusy[squad]) return squad;
  return 0;
}

// Sends a squad into a city of its own guild that is nearly empty, or else lets it attack another one.
void WarRound::Act(int64_t guild, ::DefenseFormation squad) {
  squad.set_gvgformationid(FreeSquadOf(squad.uid(), m_Kept.city()));
  if (squad.gvgformationid() == 0) return;
  // The hour and the uid make the seed, so playing the same hour from the same state gives the
  // same choice.
  engine::Random dice(static_cast<uint64_t>(m_Now + squad.uid()));
  std::vector<int> targets;
  std::vector<float> worth;
  int goal = 0;
  for (const game::GvGCityPrototype& row : game::GvGCityDatas) {
    if (HolderOf(row.Id) == guild) {
      // This includes a city just taken that is still empty. Of several such cities the last in
      // the table wins.
      if (City(row.Id).teamcount() < 2) goal = row.Id;
    } else if (CanReach(guild, row.Id) && !IsShut(row.Id)) {
      targets.push_back(row.Id);
      // A city that brings twice the points is chosen twice as often.
      worth.push_back(static_cast<float>(row.Score));
    }
  }
  if (goal == 0) {
    if (targets.empty()) return;
    goal = dice.Pick(targets, worth);
    if (!Attack(guild, squad, goal)) return;
  }
  for (const ::DefenseFormation& place : DefenceOf(goal).defense())
    if (place.type() == Empty) return MoveIn(guild, goal, place.teamid(), squad);
}

// One fight at most, against the first defender who is not already in one. A city with no
// defenders needs no fight and can be entered at once.
bool WarRound::Attack(int64_t guild, const ::DefenseFormation& squad, int cityId) {
  for (::DefenseFormation& defender : *DefenceOf(cityId).mutable_defense()) {
    if (defender.type() == Empty || defender.battlelockendtime() > m_Now) continue;
    // Another seed than in Act, so that the fight does not draw the same numbers as the choice of
    // the city.
    engine::Random dice(static_cast<uint64_t>(m_Now * 31 + squad.uid()));
    if (dice.NextDouble() < ChanceToWin(StrengthOf(squad), StrengthOf(defender))) {
      CountVictory(guild, squad.uid(), squad.name(), 1);
      Beat(guild, cityId, defender.teamid());
    } else {
      // The win makes the defender one level weaker in the next fight, so a long defence wears him
      // down. Wins of guards are not put on the season's list.
      defender.set_wincount(defender.wincount() + 1);
      if (defender.type() == Squad)
        CountVictory(City(cityId).guildid(), defender.uid(), defender.name(), defender.wincount());
    }
    break;
  }
  return City(cityId).teamcount() == 0;
}

// What the cities bring: points, and gold for the guild.
void WarRound::Pay(bool isLast) {
  // The next interval counts from here.
  Seen().set_rewardtime(m_Now);
  for (const game::GvGCityPrototype& row : game::GvGCityDatas) {
    // The winners of a city are paid for it even before they have moved in.
    const int64_t holder = HolderOf(row.Id);
    if (holder == 0) continue;
    ::GuildBattleInfo& side =
        holder == Seen().red().guildid() ? *Seen().mutable_red() : *Seen().mutable_blue();
    side.set_score(side.score() + row.Score);
    std::vector<std::string> report{std::to_string(holder), std::to_string(row.Id)};
    for (int id : row.Products)
      for (const game::RewardParam& part : game::RewardDatas[id].RewardParams) {
        // The report lists all products, but only guild resources are added to the guild below,
        // and only while it still exists.
        report.push_back(engine::Format("{0},{1},{2}", part.RewardType, part.RewardId, part.RewardNum));
        ::KeptGuild* guild = FindGuild(m_Everybody, holder);
        if (!guild || part.RewardType != GUILD_RESOURCE) continue;
        ::GuildResource& gold = ResourceOf(*guild, part.RewardId);
        gold.set_count(gold.count() + part.RewardNum);
      }
    AddRecord(isLast ? PaidAtTheEnd : Paid, report);
  }
}

}  // namespace server
